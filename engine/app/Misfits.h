// Finds what a player can't read or reach on the screen as it is now: texts that are cut off, leave their box or
// the screen, lie on or under something or are too small, and buttons that the screen's edge, a camera hole or others take away.
#pragma once

#include <string>
#include <vector>

namespace Engine {

class Object;

// Smaller letters can't be read at arm's length. In units of the text's canvas, whose height is that of the reference.
inline constexpr float SmallestLetters = 44;

// One line for each misfit, with the object's path and its text. Looks at everything, or only below an object, but not
// behind a sheet as large as the screen, such as the one behind a window.
std::vector<std::string> FindMisfits(const Object* below = nullptr);

}  // namespace Engine
