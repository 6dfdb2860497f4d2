// Shows the advertised app: its icon, its name, a sentence about it, and a button that leads to the store.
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
    // Counts calls of Show and Hide: when a hide animation ends after a later call, the popup stays as it is.
    int _movement = 0;
};

}  // namespace Tarvik
