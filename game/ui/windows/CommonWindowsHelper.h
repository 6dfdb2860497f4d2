// Through this the features of a scene open windows.
#pragma once

#include "game/core/loading/LoadingErrorWindow.h"

namespace Zadodir {

class CommonWindowsHelper {
public:
    static bool TryShowLoadingErrorWindow(const std::string& errorText) {
        return LoadingErrorWindow::Open(errorText);
    }
    static void ShowWindowLoadingError() { LoadingErrorWindow::Open("Error in window initialization"); }
};

}  // namespace Zadodir
