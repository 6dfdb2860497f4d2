#include "framework/adsystem/window/AdWindowPopup.h"

#include "framework/adsystem/window/ValidateHelper.h"

namespace Tarvik {

void AdWindowPopup::Describe(Engine::Fields<AdWindowPopup>& f) {
    PARTS(f, PopupButton, GameIcon, GameTittleText, GameDescriptionText);
    f.Value("AdPopupAnimation", &AdWindowPopup::AdPopupAnimation);
}

bool AdWindowPopup::Validate(const IInternalAdSystem& adSystem) const {
    bool isValid = ValidateHelper::ValidateReference(*this, adSystem, PopupButton, "PopupButton");
    isValid &= ValidateHelper::ValidateReference(*this, adSystem, GameIcon, "GameIcon");
    isValid &= ValidateHelper::ValidateReference(*this, adSystem, GameTittleText, "GameTittleText");
    isValid &= ValidateHelper::ValidateReference(*this, adSystem, GameDescriptionText, "GameDescriptionText");
    return isValid;
}

void AdWindowPopup::Init(const IAdUnitState& adUnit) {
    GameIcon->SetSprite(adUnit.AppIcon);
    GameIcon->Owner().SetActive(adUnit.AppIcon != nullptr);
    GameTittleText->SetText(adUnit.AppTitle);
    GameDescriptionText->SetText(adUnit.AppDescription);
    PopupButton->Owner().SetActive(!adUnit.Url.empty());
    if (AdPopupAnimation) AdPopupAnimation->Init();
}

void AdWindowPopup::Show() {
    ++_movement;
    Owner().SetActive(true);
    if (AdPopupAnimation) AdPopupAnimation->Show();
}

void AdWindowPopup::Hide() {
    if (!AdPopupAnimation) return HideAtOnce();
    AdPopupAnimation->Hide({this, [this, movement = ++_movement] {
                                if (movement == _movement) Owner().SetActive(false);
                            }});
}

void AdWindowPopup::HideAtOnce() {
    ++_movement;
    Owner().SetActive(false);
}

}  // namespace Tarvik
