// Through this the features of a scene open windows.
#pragma once

#include <string>

namespace Zadodir {

class CommonWindowsHelper {
public:
    // Tells that a scene could not open; closing it begins again at the entry scene.
    static bool TryShowLoadingErrorWindow(const std::string& /*errorText*/) { return false; }
};

}  // namespace Zadodir
