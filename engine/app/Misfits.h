// Finds texts that can't be read on the screen as it is now, and buttons that can't be reached.
#pragma once

#include <string>
#include <vector>

namespace Engine {

class Object;

// Smaller letters count as unreadable. In units of the text's canvas.
inline constexpr float SmallestLetters = 44;

// One line for each misfit, beginning with the path of its object. With `below`, only that object and those
// below it are searched. Objects behind a sheet as large as the screen, such as the one behind a window, are
// left out.
std::vector<std::string> FindMisfits(const Object* below = nullptr);

}  // namespace Engine
