// An upgrade on its way: how long it still takes, and how to have it sooner.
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

void ShowUpgradePicture(Engine::Ref<ImageWrapper> image, const UpgradeManager::Info& info);  // when it comes

// There while some time is left.
class UpgradeDeliveryTimer final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> Text;
    TextId Words;                                 // round the time; may be none
    Engine::Ref<UpgradeDeliveryButtons> Buttons;  // that follow it; may be absent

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

// In hard currency; the last minute is free.
int32_t GetSpeedUpPrice(Tarvik::TimeDelta timeLeft);

// One ends the wait for hard currency, the other shortens it with an advert, of which there are a few at a time.
class UpgradeDeliveryButtons final : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> SpeedUpButton, AdSpeedupButton;
    Engine::Ref<Engine::Object> Price, Free;  // one of them stands on SpeedUpButton
    Engine::Ref<TextWrapper> AdCounterText, AdButtonText, SpeedUpPriceText;
    Engine::Ref<TimerView> AdTimer;  // until adverts can be watched again
    int32_t AdCount = 6;             // most that are kept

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
