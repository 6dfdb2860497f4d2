// Congratulates whoever has completed all restaurants, and promises more.
#pragma once

#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;

class EndOfContentWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> OkButton;

    void Setup(const std::string& episodeName);  // from now on it counts as shown there
    void DeInit() override;

    static void Describe(Engine::Fields<EndOfContentWindow>& f);

private:
    void OnOkButtonClick();
};

}  // namespace Zadodir
