// Finds what a player can't read or reach on the screen as it is now: texts that are cut off, leave their box or
// the screen, lie on or under something or are too small, and buttons that the screen's edge, a camera hole or others take away.
#pragma once

#include <string>
#include <vector>

namespace Engine {

class Object;

// In units of the text's canvas, whose height is that of the reference. Nobody reads less at arm's length.
inline constexpr float SmallestLetters = 44;

// One line for each, with the object's path and its text. Looks at everything, or only below an object. What lies
// behind a sheet as large as the screen, as the one behind a window, is not looked at.
std::vector<std::string> FindMisfits(const Object* below = nullptr);

}  // namespace Engine
