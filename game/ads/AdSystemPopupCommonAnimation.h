// Animates the popup of the advert window like the game's own windows.
#pragma once

#include "framework/adsystem/window/AdWindowPopup.h"
#include "game/ui/windows/WindowShowHideAnimation.h"

namespace Zadodir {

class AdSystemPopupCommonAnimation final : public Tarvik::AdWindowPopupAnimation {
public:
    Engine::Ref<WindowShowHideAnimation> Animation;

    void Init() override { Animation->Init(); }
    void Show() override;
    void Hide(Engine::Callback<> onAfterHideCallback) override;

    static void Describe(Engine::Fields<AdSystemPopupCommonAnimation>& f);

private:
    Engine::OwnedSequence _seq;
};

}  // namespace Zadodir
