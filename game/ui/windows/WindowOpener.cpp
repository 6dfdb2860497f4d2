#include "game/ui/windows/WindowOpener.h"

#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

void WindowOpener::Describe(Engine::Fields<WindowOpener>& f) {
    f.Value("window", &WindowOpener::Window).Required();
}

void WindowOpener::Started() {
    Get<ButtonWrapper>()->AddListener({this, &WindowOpener::Open});
}

void WindowOpener::Open() {
    CommonWindowsHelper::Open(Window.Name);
}

}  // namespace Zadodir
