// Views of an upgrade's delivery: the time left, and the buttons that end or shorten it.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/core/locale/TextId.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/publisher/AdAllowance.h"

namespace Zadodir {

class ButtonWrapper;
class ImageWrapper;
class TextWrapper;
class TimerView;
class UpgradeDeliveryButtons;
struct Upgrade_DeliveryTick;

// Shows the upgrade's picture as soon as it is loaded.
void ShowUpgradePicture(Engine::Ref<ImageWrapper> image, const UpgradeManager::Info& info);

// The countdown of a delivery, shown while time is left.
class UpgradeDeliveryTimer final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> Text;
    TextId Words;                                 // a text with {0} for the time; may be empty
    Engine::Ref<UpgradeDeliveryButtons> Buttons;  // updated with the time; may be absent

    void Setup(const UpgradeManager::Info& info);
    void ForceUpdate();
    void UpdateTime(Tarvik::TimeDelta time);
    void DeInit();

    static void Describe(Engine::Fields<UpgradeDeliveryTimer>& f);

private:
    void OnTick(const Upgrade_DeliveryTick& e);

    UpgradeManager::Info _upgradeInfo;
    Tarvik::Subscriptions _subscriptions;
};

// The price in gems for ending a delivery at once. The last minute is free.
int32_t GetSpeedUpPrice(Tarvik::TimeDelta timeLeft);

// The buttons of a delivery: one ends it for gems, the other shows an advert and shortens it.
class UpgradeDeliveryButtons final : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> SpeedUpButton, AdSpeedupButton;
    // What stands on SpeedUpButton: `Free` during the last minute, else `Price`.
    Engine::Ref<Engine::Object> Price, Free;
    Engine::Ref<TextWrapper> AdCounterText, AdButtonText, SpeedUpPriceText;
    Engine::Ref<TimerView> AdTimer;  // the time until more adverts are available
    int32_t AdCount = 6;             // the most adverts that are available at a time

    void Setup(const UpgradeManager::Info& info);
    void UpdateAdView();
    void DeInit();
    void HideAds();
    void UpgradeSpeedUpShow(Tarvik::TimeDelta timeLeft);
    void RefreshTime();
    void RefreshCount();
    void TryCompleteDelivery();
    void OnClickAdSpeedup();
    bool IsUpgradeSkipFeatureAvailable() const;

    static void Describe(Engine::Fields<UpgradeDeliveryButtons>& f);

    void Step() override;

private:
    AdAllowance Adverts() const { return {AdKind::Update, AdCount, AdPlacementType::UpgradeSkip}; }
    void ShowAds();
    void OnAdTimerUpdated();

    UpgradeManager::Info _upgradeInfo;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
