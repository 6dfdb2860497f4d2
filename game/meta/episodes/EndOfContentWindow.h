// Congratulates a player who has completed all restaurants, and announces more.
#pragma once

#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;

class EndOfContentWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> OkButton;

    void Setup(const std::string& episodeName);  // also remembers that the window was shown for this episode
    void DeInit() override;

    static void Describe(Engine::Fields<EndOfContentWindow>& f);

private:
    void OnOkButtonClick();
};

}  // namespace Zadodir
