#include "game/meta/energy/EnergyWindow.h"

#include "engine/core/Text.h"
#include "engine/object/Object.h"
#include "engine/tween/Targets.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/energy/EnergyUI.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/meta/rewards/views/FlyingRewardsHelper.h"
#include "game/meta/shop/windows/HardPriceButtonView.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

// ---- One package -------------------------------------------------------------------------------------

void EnergyPackageView::Describe(Engine::Fields<EnergyPackageView>& f) {
    f.Value("package", &EnergyPackageView::Name).Required();
    f.Value("BuyByHard", &EnergyPackageView::BuyEnergyByHard).Required();
    f.Value("BuyByAds", &EnergyPackageView::BuyEnergyByAds).Required();
    f.Value("Price", &EnergyPackageView::ButtonHardText).Required();
    f.Value("Amount", &EnergyPackageView::AmountText).Required();
    f.Value("AdsLeft", &EnergyPackageView::AdCountText).Required();
    f.Value("Reward", &EnergyPackageView::RewardBehaviour).Required();
    f.Value("appear_ease", &EnergyPackageView::RewardAppearScaleEase);
    PARTS(f, CounterIcon);
    f.Value("ad_count", &EnergyPackageView::AdCount);
}

const EnergyPackageInfo* EnergyPackageView::Package() const {
    if (_present) return &*_present;
    return EnergyManager::Instance() ? EnergyManager::Instance()->GetEnergyPackage(Name) : nullptr;
}

void EnergyPackageView::SetFree(bool free) {
    _present.reset();
    if (const EnergyPackageInfo* package = free ? Package() : nullptr) {
        _present = *package;
        _present->Price = 0;
    }
    UpdateView();
}

void EnergyPackageView::Init(const std::function<void()>& onPackageBought) {
    SetActive(Package() != nullptr);
    if (!Package()) return;
    _onPackageBought = onPackageBought;
    if (!_rewardInitPosition) _rewardInitPosition = RewardBehaviour->Owner().LocalPosition();
    PutBack();
    BuyEnergyByHard->RemoveAllAndAddListener({this, [this] { TryBuyPackage(false); }});
    BuyEnergyByAds->RemoveAllAndAddListener({this, &EnergyPackageView::ShowAd});
    UpdateView();
    RefreshTime();
}

void EnergyPackageView::RefreshTime() {
    Adverts().Refresh({this, &EnergyPackageView::UpdateView});
}

void EnergyPackageView::UpdateView() {
    const EnergyPackageInfo* package = Package();
    if (!package) return;
    ButtonHardText->SetupText(
        package->Price == 0
            ? LocaleController::Translate("Windows.EnergyWindow.ButtonFree")
            : Engine::Format("{0} {1} {2}", LocaleController::Translate("Windows.EnergyWindow.ButtonHard"),
                             TextFormatHelper::Hard, package->Price));
    BuyEnergyByHard->Get<HardPriceButtonView>()->Setup(package->Price);
    AmountText->SetupText({"+", std::to_string(package->EnergyAmount)});
    AdCountText->SetupText(Adverts().Left());
    const Ref<VelkManager> publisher = VelkManager::Instance();
    const bool hasAdvert = publisher && !publisher->GetChannel("partner") && Adverts().IsOffered();
    const bool isForAdvert = !_present && package->Ads && hasAdvert &&
                             !EnergyManager::Instance()->IsMaxEnergy() &&
                             !EnergyManager::Instance()->IsEndlessEnergy();
    BuyEnergyByAds->Owner().SetActive(isForAdvert);
    CounterIcon->SetActive(isForAdvert);
    BuyEnergyByHard->Owner().SetActive(!isForAdvert);
}

void EnergyPackageView::ShowAd() {
    // The window may be gone when the advert ends.
    const auto pay = [self = Ref<EnergyPackageView>(this), name = Name] {
        if (self) return self->TryBuyPackage(true);
        const Ref<EnergyManager> energy = EnergyManager::Instance();
        return energy && energy->TryBuyPackage(energy->GetEnergyPackage(name), true);
    };
    Adverts().Watch(pay, {this, &EnergyPackageView::RefreshTime});
}

bool EnergyPackageView::TryBuyPackage(bool byAds) {
    if (!EnergyManager::Instance()) return false;
    const Ref<FlyingRewardTarget> target =
        FlyingRewardsHelper::GetRewardTarget({.Type = RewardItemType::Energy});
    const Ref<EnergyUI> counter = target ? target->Get<EnergyUI>() : nullptr;
    if (!EnergyManager::Instance()->TryBuyPackage(Package(), byAds)) {
        BuyEnergyByHard->ChangeSoundTypeOnce(ButtonSoundType::OpenWindow);
        return false;
    }
    if (counter) counter->SetupCounterAnimation(0);
    if (_onPackageBought) _onPackageBought();
    _seq = GetRewardSequence(target);
    return true;
}

Engine::Sequence EnergyPackageView::GetRewardSequence(Ref<FlyingRewardTarget> target) {
    const Ref<Engine::Object> icon = &RewardBehaviour->Owner();
    const auto land = [this, target] {
        if (target) target->PlayRewardCollectEffect();
        if (const Ref<EnergyUI> counter = target ? target->Get<EnergyUI>() : nullptr)
            counter->StartAnimation();
        PutBack();
    };
    TweenHelper::ReplaceSequence(this, _seq);
    _seq.Append(ScaleTo(icon, 1, 0.4f).Ease(RewardAppearScaleEase)).Wait(0.25f);
    if (target) _seq.Append(RewardBehaviour->GetFlyingAnimation(target));
    return _seq.Call({this, land});
}

void EnergyPackageView::PutBack() {
    RewardBehaviour->Owner().SetLocalScale({0, 0, 0});
    RewardBehaviour->Owner().SetLocalPosition(*_rewardInitPosition);
}

void EnergyPackageView::ForceCompleteFlyingAnimation() {
    TweenHelper::ResetSequence(_seq, Engine::Callbacks::Run);
}

// ---- The window --------------------------------------------------------------------------------------

void EnergyWindow::Describe(Engine::Fields<EnergyWindow>& f) {
    f.List("packages", &EnergyWindow::EnergyPackageViews).Required();
}

void EnergyWindow::InitWindow() {
    SetControls(true);
    for (const Ref<EnergyPackageView>& view : EnergyPackageViews) view->Init([this] { SetControls(false); });
    _subscriptions.When<EnergyChanged>(this, &EnergyWindow::OnEnergyChanged);
    _subscriptions.When<EndlessEnergy_Changed>(this, [this](const EndlessEnergy_Changed& e) {
        if (e.Enabled()) Controller()->HideWhenSeen();  // nobody needs more now
    });
    _subscriptions.When<Window_Show>(this, &EnergyWindow::OnWindow);
}
void EnergyWindow::DeInitWindow() {
    _hudInFront.Lower();
    _hiding.Stop();
}

void EnergyWindow::SetControls(bool enable) {
    Controller()->SetCanBeHiddenByPlayer(enable);
    Controller()->SetControlState(enable);
}

void EnergyWindow::OnEnergyChanged(const EnergyChanged& e) {
    for (const Ref<EnergyPackageView>& view : EnergyPackageViews) view->UpdateView();
    if (!e.IsPurchased) return;
    _hiding.Stop();
    _hiding = Run(HideLater());
}
Engine::Task EnergyWindow::HideLater() {
    co_await Engine::Seconds(DelayAfterPurchase);
    Controller()->HideWhenSeen();
}

void EnergyWindow::OnWindow(const Window_Show& e) {
    if (e.WindowController == Controller()) return;
    for (const Ref<EnergyPackageView>& view : EnergyPackageViews) view->ForceCompleteFlyingAnimation();
    SetControls(true);
}

void EnergyWindow::UpdateUiState(bool isShown) {
    const Ref<UiManager> hud = UiManager::Instance();
    if (!isShown || !hud) return BaseManagedWindow::UpdateUiState(isShown);
    for (const Ref<BaseUI>& ui : hud->GetAllUi()) {
        const Ref<CurrencyUI> wallet = ui->Get<CurrencyUI>();
        const bool stays = ui->Get<EnergyUI>() || (wallet && wallet->CurrencyType == CurrencyType::Hard);
        stays ? ui->Show(false) : ui->Hide(false);
        if (wallet && stays) _hudInFront.Raise(wallet->Owner(), Owner());
    }
}

}  // namespace Zadodir
