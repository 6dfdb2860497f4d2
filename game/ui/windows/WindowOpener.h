// Makes a button open a window, by the name of its class.
//
//     SettingsButton : IconButton  icon=gear  + WindowOpener window=SettingsWindow
#pragma once

#include "engine/object/Component.h"
#include "game/ui/windows/WindowType.h"

namespace Zadodir {

class WindowOpener final : public Engine::Component {
public:
    WindowType Window;

    void Started() override;

    static void Describe(Engine::Fields<WindowOpener>& f);

private:
    void Open();
};

}  // namespace Zadodir
