#include "game/meta/upgrades/windows/RoomUpgradeButtons.h"

#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/upgrades/windows/UpgradeDeliveryViews.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/ui/hud/AttentionMark.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;
using Tarvik::TimeDelta;

// ---- UpCookButton

void UpCookButton::Describe(Engine::Fields<UpCookButton>& f) {
    f.Base<BaseUI>();
    PARTS(f, Attention);
}

bool UpCookButton::IsActiveAttention() const {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    return upgrades && upgrades->AreUpgradesUnlocked() && upgrades->CanShowUpgradeAttention();
}

void UpCookButton::UpdateAttention() {
    const bool canBuy =
        UpgradeManager::Instance() && UpgradeManager::Instance()->HasAnyPurchasableRecommendedUpgrades();
    Attention->Show(IsActiveAttention(), canBuy ? AttentionCall::Upgrade : AttentionCall::None);
}

void UpCookButton::Init() {
    BaseLayoutElementUI::Init();
    if (!_button) _button = Get<ButtonWrapper>();
    _button->RemoveAllAndAddListener({this, &UpCookButton::OnClick});
    UpdateAttention();
    const bool isShown = UpgradeManager::Instance() && UpgradeManager::Instance()->ShowUpgradesIcon();
    if (Owner().IsActiveSelf() != isShown) Owner().SetActive(isShown);
    EventManager::Subscribe<UpdateProgress>(this, &UpCookButton::UpdateAttention);
    EventManager::Subscribe<Upgrade_DeliveryStart>(this, &UpCookButton::UpdateAttention);
    EventManager::Subscribe<Upgrade_DeliveryComplete>(this, &UpCookButton::UpdateAttention);
    EventManager::Subscribe<CurrencyChanged>(this, &UpCookButton::UpdateAttention);
}

void UpCookButton::OnClick() {
    TellPublisher("self_button_click", {{"upgrade_click", ""}});
    if (Ref<UpgradeManager> upgrades = UpgradeManager::Instance()) upgrades->ShowUpgradesWindow();
}

// ---- UpgradeDeliveryUI

void UpgradeDeliveryUI::Describe(Engine::Fields<UpgradeDeliveryUI>& f) {
    f.Base<BaseUI>();
    PARTS(f, Timer, CheckMark, ProgressFill, ButtonWrapper);
    f.Value("UpgradeImage", &UpgradeDeliveryUI::UpgradeImage);
}

void UpgradeDeliveryUI::Init() {
    BaseUI::Init();
    Hide(true);
    ForceUpdate();
    EventManager::Subscribe<Upgrade_DeliveryStart>(this, &UpgradeDeliveryUI::ForceUpdate);
    EventManager::Subscribe<Upgrade_DeliveryComplete>(this, &UpgradeDeliveryUI::ForceUpdate);
    EventManager::Subscribe<Upgrade_DeliveryTick>(this, &UpgradeDeliveryUI::OnTick);
    EventManager::Subscribe<Upgrade_DeliveryTimerComplete>(this, &UpgradeDeliveryUI::OnTimerComplete);
    ButtonWrapper->RemoveAllAndAddListener({this, &UpgradeDeliveryUI::OnClick});
}

void UpgradeDeliveryUI::FocusChanged(bool focused) {
    if (focused) ForceUpdate();
}

UpgradeManager::Info UpgradeDeliveryUI::GetDeliverableUpgrade() const {
    if (!UpgradeManager::Instance()) return nullptr;
    const UpgradeManager::Infos list = UpgradeManager::Instance()->GetDeliverableUpgrades();
    return list.empty() ? nullptr : list.front();
}

void UpgradeDeliveryUI::ForceUpdate() {
    _activeDeliverableUpgrade = GetDeliverableUpgrade();
    if (!_activeDeliverableUpgrade) return Hide(false);
    if (UpgradeImage) ShowUpgradePicture(UpgradeImage, _activeDeliverableUpgrade);
    Timer->Setup(_activeDeliverableUpgrade);
    UpdateTimer();
    if (!WindowManager::Exists() || !WindowManager::Current().HasWindows()) Show(false);
}

void UpgradeDeliveryUI::Show(bool force) {
    if (_activeDeliverableUpgrade) BaseUI::Show(force);
}

void UpgradeDeliveryUI::UpdateTimer() {
    if (!_activeDeliverableUpgrade) return;
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    const std::string& name = _activeDeliverableUpgrade->Name;
    const TimeDelta full = upgrades ? upgrades->GetDeliveryFullTimeDelta(name) : TimeDelta::Zero;
    const TimeDelta left = upgrades ? upgrades->GetDeliveryTimeDelta(name) : TimeDelta::Zero;
    ProgressFill->SetFill(full.IsZero() ? 1 : Engine::Clamp01(1 - left.Sec() / full.Sec()));
    CheckMark->SetActive(left.IsZero());
    Timer->Owner().SetActive(!left.IsZero());
}

void UpgradeDeliveryUI::OnTick(const Upgrade_DeliveryTick& e) {
    if (_activeDeliverableUpgrade && _activeDeliverableUpgrade->Equals(e.UpgradeName)) UpdateTimer();
}

void UpgradeDeliveryUI::OnTimerComplete(const Upgrade_DeliveryTimerComplete& e) {
    if (!_activeDeliverableUpgrade || !_activeDeliverableUpgrade->Equals(e.UpgradeInfo->Name)) return;
    UpdateTimer();
    CheckMark->SetActive(true);
    Timer->Owner().SetActive(false);
}

void UpgradeDeliveryUI::OnClick() {
    if (Ref<UpgradeManager> upgrades = UpgradeManager::Instance()) upgrades->ShowDeliveryUpgradesWindow();
}

}  // namespace Zadodir
