#include "game/meta/upgrades/windows/UpgradeDeliveryViews.h"

#include "game/ads/AdvertisementManager.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/shop/windows/HardPriceButtonView.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::TimeDelta;

void ShowUpgradePicture(Ref<ImageWrapper> image, const UpgradeManager::Info& info) {
    image->Image()->SetEnabled(false);
    const auto upgrades = UpgradeManager::Instance();
    if (upgrades) image->Image()->ShowWhenLoaded(upgrades->GetPreviewAsync(info->Name));
}

// ---- UpgradeDeliveryTimer

void UpgradeDeliveryTimer::Describe(Engine::Fields<UpgradeDeliveryTimer>& f) {
    PARTS(f, Text);
    f.Value("words", &UpgradeDeliveryTimer::Words);
    f.Value("buttons", &UpgradeDeliveryTimer::Buttons);
}

void UpgradeDeliveryTimer::Setup(const UpgradeManager::Info& info) {
    _upgradeInfo = info;
    _subscriptions.When<Upgrade_DeliveryTick>(this, &UpgradeDeliveryTimer::OnTick);
    ForceUpdate();
}

void UpgradeDeliveryTimer::ForceUpdate() {
    if (!_upgradeInfo) return;
    auto upgrades = UpgradeManager::Instance();
    UpdateTime(upgrades ? upgrades->GetDeliveryTimeDelta(_upgradeInfo->Name) : TimeDelta::Zero);
}

// Rounds up to seconds, so that a running delivery never shows 0.
static TimeDelta RoundUp(TimeDelta time) {
    return TimeDelta::FromSec(std::ceil(time.Sec()));
}

void UpgradeDeliveryTimer::UpdateTime(TimeDelta time) {
    if (Buttons) Buttons->UpgradeSpeedUpShow(time);
    const std::string left = GetTimeString(RoundUp(time), 2, TimePrecision::Seconds);
    Text->SetupText(Words.IsValid() ? LocaleController::TranslateFormat(Words.Value(), left) : left);
    Owner().SetActive(!time.IsZero());
}

void UpgradeDeliveryTimer::OnTick(const Upgrade_DeliveryTick& e) {
    if (_upgradeInfo && _upgradeInfo->Equals(e.UpgradeName)) UpdateTime(e.TimeDelta);
}

void UpgradeDeliveryTimer::DeInit() {
    _subscriptions.End();
    _upgradeInfo = nullptr;
}

// ---- UpgradeDeliveryButtons

int32_t GetSpeedUpPrice(TimeDelta timeLeft) {
    static constexpr struct {
        int64_t MoreMinutesThan;
        int32_t Price;
    } prices[] = {{105, 15}, {90, 14}, {75, 13}, {60, 12}, {45, 10},
                  {30, 9},   {15, 8},  {10, 7},  {5, 6},   {1, 3}};
    for (const auto& row : prices)
        if (timeLeft.Span > row.MoreMinutesThan * Engine::TicksPerMinute) return row.Price;
    return 0;
}

void UpgradeDeliveryButtons::Describe(Engine::Fields<UpgradeDeliveryButtons>& f) {
    PARTS(f, SpeedUpButton, AdSpeedupButton, AdCounterText, AdButtonText, Price, Free, SpeedUpPriceText,
          AdTimer);
    f.Value("ad_count", &UpgradeDeliveryButtons::AdCount);
}

void UpgradeDeliveryButtons::Setup(const UpgradeManager::Info& info) {
    _upgradeInfo = info;
    SpeedUpButton->RemoveAllAndAddListener({this, &UpgradeDeliveryButtons::TryCompleteDelivery});
    // It appears where the player has just ordered the upgrade, perhaps with two taps.
    AdSpeedupButton->Owner().GetOrAdd<TapGuard>()->GuardsAnything = true;
    _subscriptions.When<Upgrade_DeliveryComplete>(this, &UpgradeDeliveryButtons::UpdateAdView);
    _subscriptions.When<Upgrade_SkipAdComplete>(this, &UpgradeDeliveryButtons::UpdateAdView);
    UpdateAdView();
}

void UpgradeDeliveryButtons::DeInit() {
    _upgradeInfo = nullptr;
    for (const auto& button : {SpeedUpButton, AdSpeedupButton}) button->RemoveAllListeners();
    _subscriptions.End();
}

void UpgradeDeliveryButtons::UpgradeSpeedUpShow(TimeDelta timeLeft) {
    auto upgrades = UpgradeManager::Instance();
    if (!_upgradeInfo || !upgrades) return;
    static const std::string texts = "Windows.UpgradesWindow.";
    AdButtonText->SetupText(upgrades->UpgradeInfoIsComplete(_upgradeInfo)
                                ? LocaleController::Translate(texts + "SkipWaiting")
                                : LocaleController::TranslateFormat(
                                      texts + "SaveMinutes", upgrades->GetUpgradeAdSkipTime(_upgradeInfo)));
    const int32_t price = GetSpeedUpPrice(timeLeft);
    SpeedUpPriceText->SetupText(price);
    SpeedUpButton->Get<HardPriceButtonView>()->Setup(price);
    Price->SetActive(price > 0);
    Free->SetActive(price == 0);
}

// Charges the present price. The one on the button may be older.
void UpgradeDeliveryButtons::TryCompleteDelivery() {
    auto upgrades = UpgradeManager::Instance();
    auto wallet = CurrencyManager::Instance();
    if (!_upgradeInfo || !upgrades || !wallet || upgrades->IsCompleteDelivery(_upgradeInfo->Name)) return;
    const int32_t price = GetSpeedUpPrice(upgrades->GetDeliveryTimeDelta(_upgradeInfo->Name));
    int32_t missing = 0;
    {
        UnsaveGroup step;
        if (wallet->TrySpendCurrency(CurrencyType::Hard, price, missing, "upgrade")) {
            upgrades->CompleteDelivery(_upgradeInfo, price);
            return HideAds();
        }
    }
    SpeedUpButton->ChangeSoundTypeOnce(ButtonSoundType::OpenWindow);
    wallet->ShowCurrencyStoreWindow(CurrencyType::Hard, missing);
}

// ---- Adverts

bool UpgradeDeliveryButtons::IsUpgradeSkipFeatureAvailable() const {
    auto adverts = AdvertisementManager::Instance();
    auto handler = adverts ? adverts->GetPlacementHandler<UpgradeSkipPlacementHandler>() : nullptr;
    return handler && handler->IsUpgradeSkipFeatureAvailable();
}

void UpgradeDeliveryButtons::UpdateAdView() {
    HideAds();
    SetActive(AdSpeedupButton, false);
    if (!AdvertisementManager::Instance()) return;
    AdSpeedupButton->RemoveAllAndAddListener({this, &UpgradeDeliveryButtons::OnClickAdSpeedup});
    AdTimer->OnTimerUpdated = {this, &UpgradeDeliveryButtons::OnAdTimerUpdated};
    RefreshTime();
    if (!IsUpgradeSkipFeatureAvailable()) HideAds();
}

void UpgradeDeliveryButtons::HideAds() {
    SetActive(AdTimer, false);
}

void UpgradeDeliveryButtons::Step() {
    if (AdTimer->Owner().IsActiveSelf() && !IsUpgradeSkipFeatureAvailable()) HideAds();
}

void UpgradeDeliveryButtons::RefreshTime() {
    Adverts().Refresh({this, &UpgradeDeliveryButtons::ShowAds});
    ShowAds();
}

void UpgradeDeliveryButtons::ShowAds() {
    auto adverts = AdvertisementManager::Instance();
    if (!adverts) return;
    SetActive(AdSpeedupButton, Adverts().IsOffered());
    RefreshCount();
    const TimeDelta cooldown = Adverts().UntilMore();
    const bool mustWait = Adverts().Left() < 1 && !cooldown.IsZero();
    SetActive(AdTimer, mustWait);
    if (mustWait) AdTimer->Setup(cooldown, 2);
}

void UpgradeDeliveryButtons::OnAdTimerUpdated() {
    if (Adverts().UntilMore().IsZero()) RefreshTime();
}

void UpgradeDeliveryButtons::RefreshCount() {
    AdCounterText->SetupText(Adverts().Left());
}

// `pay` doesn't use `this`, as the buttons may be gone when the advert ends.
void UpgradeDeliveryButtons::OnClickAdSpeedup() {
    Ref<UpgradeManager> here = UpgradeManager::Instance();
    if (!_upgradeInfo || !here) return;
    const auto pay = [name = _upgradeInfo->Name, restaurant = here->RestaurantName()] {
        const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
        const Ref<AdvertisementManager> adverts = AdvertisementManager::Instance();
        if (adverts && upgrades && upgrades->RestaurantName() == restaurant)
            adverts->TryRequestReward_UpgradeSkip(name);
        else
            GameState::Instance().Get<UpgradesController>().ShortenDelivery(name, restaurant);
        return true;
    };
    Adverts().Watch(pay, {this, &UpgradeDeliveryButtons::RefreshTime});
}

}  // namespace Zadodir
