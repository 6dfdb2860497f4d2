// Shows the advertised app: its icon, its name, its description, and a button that opens the advert's link.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "framework/adsystem/IInternalAdSystem.h"

namespace Tarvik {

// Base of the popup's animation, which the game provides.
class AdWindowPopupAnimation : public Engine::Component {
public:
    virtual void Init() {}
    virtual void Show() = 0;
    virtual void Hide(Engine::Callback<> onAfterHideCallback) = 0;
};

class AdWindowPopup final : public Engine::Component {
public:
    Engine::Ref<Engine::Button> PopupButton;
    Engine::Ref<Engine::Image> GameIcon;
    Engine::Ref<Engine::Text> GameTittleText;
    Engine::Ref<Engine::Text> GameDescriptionText;
    Engine::Ref<AdWindowPopupAnimation> AdPopupAnimation;

    bool Validate(const IInternalAdSystem& adSystem) const;
    void Init(const IAdUnitState& adUnit);
    void SubscribeButton(Engine::Callback<> action) { PopupButton->Clicked.Add(std::move(action)); }

    bool IsShowing() const { return Owner().IsActiveSelf(); }
    void Show();
    void Hide();
    void HideAtOnce();

    static void Describe(Engine::Fields<AdWindowPopup>& f);

private:
    // Changes with each show or hide. The end of a hide animation only hides the popup if `_movement` is
    // still the same.
    int _movement = 0;
};

}  // namespace Tarvik
