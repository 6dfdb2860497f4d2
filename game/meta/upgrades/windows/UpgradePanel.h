// The part of the upgrades window that shows the selected upgrade and sells its next level.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/meta/upgrades/UpgradeManager.h"

namespace Zadodir {

class ButtonWrapper;
class ImageWrapper;
class TextWrapper;
class UpgradeDeliveryButtons;
class UpgradeDeliveryTimer;
class UpgradePanelLevelIndicator;
class UpgradePortionsView;
class UpgradeStateChangeAnimation;
class UpgradeValueView;

class UpgradePanel final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> UpgradeTitle;
    Engine::Ref<ImageWrapper> UpgradeImage;
    Engine::Ref<UpgradePortionsView> PortionsView;
    Engine::Ref<UpgradeStateChangeAnimation> StateChangeAnimation;
    std::vector<Engine::Ref<UpgradeValueView>> UpgradeValueViews;
    Engine::Ref<Zadodir::UpgradeDeliveryTimer> UpgradeDeliveryTimer;
    Engine::Ref<Zadodir::UpgradePanelLevelIndicator> UpgradePanelLevelIndicator;
    Engine::Ref<ButtonWrapper> UpgradeButton;
    Engine::Ref<Zadodir::UpgradeDeliveryButtons> UpgradeDeliveryButtons;
    Engine::Ref<TextWrapper> SoftPrice, HardPrice;
    Engine::Ref<TextWrapper> DeliveryTime;  // the duration of the delivery; may be absent
    Engine::Ref<ImageWrapper> UpgradeButtonImage;
    std::shared_ptr<const Engine::Sprite> PayableSprite, LackingSprite;
    // Shows the places of a machine now and with the upgrade's next level; may be absent.
    Engine::Ref<Engine::Object> LevelView;
    Engine::Ref<TextWrapper> CurrentLevelText, NextLevelText;
    Engine::Ref<Engine::Object> FullUpgradeIndicator;
    UpgradeManager::Info Info;

    void Setup(const UpgradeManager::Info& info);
    void UpdatePanel();
    void UpdateUpgradeImage();
    void TryBuyUpgrade();
    void DeInit();

    static void Describe(Engine::Fields<UpgradePanel>& f);

private:
    void ShowPrice();
    void ShowPortions(bool isMax);
    void ShowImage(const UpgradeManager::Sprite& sprite);
    void ShowNewImage(const UpgradeManager::Sprite& sprite);

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
