#include "game/meta/upgrades/windows/UpgradesDeliveryWindow.h"

#include "engine/input/Input.h"
#include "engine/skeleton/SkeletonState.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/device/VibrationController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/meta/upgrades/windows/UpgradeDeliveryViews.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/lists/HorizontalScrollSnap.h"
#include "game/ui/lists/PaginationCreator.h"
#include "game/ui/lists/ScrollAreaWrapper.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;
using Engine::Sequence;
using Tarvik::Contains;

// Upgrades fly to a target for boosters, such as `NextLevelButton`.
static std::vector<Ref<FlyingRewardTarget>> Goals() {
    auto hud = UiManager::Instance();
    if (!hud) return {};
    return hud->GetUiForReward({"", RewardItemType::Booster, 1});
}

// ---- DeliveryQueue -----------------------------------------------------------------------------------

static bool Has(const UpgradeManager::Infos& list, const UpgradeManager::Info& upgrade) {
    return Contains(list, upgrade->Name, &UpgradeInfo::Name);
}

void DeliveryQueue::Init(const UpgradeManager& upgrades) {
    _deliverable = upgrades.GetDeliverableUpgrades();
    FindDue(upgrades);
}

void DeliveryQueue::FindDue(const UpgradeManager& upgrades) {
    _due = _deliverable;
    std::erase_if(_due, [&](const Info& each) { return upgrades.IsDelivering(each->Name); });
}

void DeliveryQueue::AddDue(const Info& upgrade) {
    if (!Has(_due, upgrade)) _due.push_back(upgrade);
}

bool DeliveryQueue::IsExpected(const Info& upgrade) const {
    return Has(_deliverable, upgrade);
}

DeliveryQueue::Infos DeliveryQueue::TakeBox() {
    const auto end = _due.begin() + static_cast<ptrdiff_t>(std::min(_due.size(), MostInBox));
    Infos box(_due.begin(), end);
    _due.erase(_due.begin(), end);
    std::erase_if(_deliverable, [&](const Info& each) { return Has(box, each); });
    return box;
}

void DeliveryQueue::Clear() {
    _deliverable.clear();
    _due.clear();
}

// ---- UpgradeDeliveryItem -----------------------------------------------------------------------------

void UpgradeDeliveryItem::Describe(Engine::Fields<UpgradeDeliveryItem>& f) {
    PARTS(f, Title, Timer, UpgradeDeliveryButtons);
    f.Value("UpgradeImage", &UpgradeDeliveryItem::UpgradeImage);
}

void UpgradeDeliveryItem::Setup(const UpgradeManager::Info& info) {
    if (!UpgradeManager::Instance()) return;
    Timer->Buttons = UpgradeDeliveryButtons;
    UpgradeDeliveryButtons->Setup(info);
    Timer->Setup(info);
    Title->SetupText(
        LocaleController::TranslateFormat("Windows.UpgradesDeliveryWindow.UpgradesDeliveryItem.Title",
                                          UpgradeManager::Instance()->GetLocaleUpgradeName(info->Name)));
    if (UpgradeImage) ShowUpgradePicture(UpgradeImage, info);
}

void UpgradeDeliveryItem::DeInit() {
    UpgradeDeliveryButtons->DeInit();
}
// ---- UpgradeDeliveredItem ----------------------------------------------------------------------------

void UpgradeDeliveredItem::Describe(Engine::Fields<UpgradeDeliveredItem>& f) {
    PARTS(f, BackImage, UpgradeImage, GlowAnimation, FlyingRewardBehaviour);
    f.Value("News", &UpgradeDeliveredItem::News);
}

// One line each for more portions, a shorter cooking time and a higher price.
static std::string WhatIsBetter(const UpgradeManager::Info& info) {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    const int32_t level = upgrades->GetCurrentUpgradeLevel(info->Name);
    const auto now = upgrades->GetUpgradeLevelInfo(info, level);
    const auto before = upgrades->GetUpgradeLevelInfo(info, std::max(level - 1, 0));
    std::string words;
    const auto add = [&](const char* what, const auto&... value) {
        const std::string id = std::string("Windows.UpgradesDeliveryWindow.Better.") + what;
        words += (words.empty() ? "" : "\n") + LocaleController::TranslateFormat(id, value...);
    };
    if (now->Portions > before->Portions) add("Portions", now->Portions);
    if (now->CookingTime < before->CookingTime) add("Time");
    if (now->FoodPrice > before->FoodPrice) add("Price", now->FoodPrice - before->FoodPrice);
    return words;
}

void UpgradeDeliveredItem::Setup(const UpgradeManager::Info& info) {
    GlowAnimation->SetAlpha(1);
    GlowAnimation->PlayFirstAnimation(true);
    ShowUpgradePicture(UpgradeImage, info);
    if (News) News->SetupText(WhatIsBetter(info));
}

Sequence UpgradeDeliveredItem::GetFlyingAnimation(Ref<FlyingRewardTarget> goal) {
    if (!goal) return {};
    const auto fade = [](Ref<Engine::Graphic> part) {
        return Engine::FadeTo(part, 0, 0.25f).Ease(Engine::Ease::InOutSine);
    };
    TweenHelper::ReplaceSequence(this, _flyingSequence);
    return _flyingSequence.Wait(0.75f)
        .Append(fade(GlowAnimation->Get<Engine::Graphic>()))
        .Wait(0.25f)
        .Append(fade(BackImage->Image()))
        .Call({this, [this] { SetActive(News, false); }})
        .Append(FlyingRewardBehaviour->GetFlyingAnimation(goal));
}

// ---- UpgradesDeliveryWindow --------------------------------------------------------------------------

void UpgradesDeliveryWindow::Describe(Engine::Fields<UpgradesDeliveryWindow>& f) {
    PARTS(f, BubbleGroup, HorizontalScrollSnap, PaginationCreator, DeliveredItemsRoot, CharacterAnimation,
          DeliveryAnimation, HelpView);
    f.Value("item", &UpgradesDeliveryWindow::UpgradeItemPrefab).Required();
    f.Value("delivered_item", &UpgradesDeliveryWindow::DeliveredItemPrefab).Required();
    f.Value("start", &UpgradesDeliveryWindow::StartAnimation);
    f.Value("idle", &UpgradesDeliveryWindow::IdleAnimation);
    f.Value("click", &UpgradesDeliveryWindow::ClickAnimation);
    f.Value("Says", &UpgradesDeliveryWindow::Says);
    f.Value("drone_sound", &UpgradesDeliveryWindow::DroneSound);
    f.Value("drone_fades_at", &UpgradesDeliveryWindow::DroneSoundStartFadeTime);
    f.Value("drone_fades_for", &UpgradesDeliveryWindow::DroneSoundFadeDuration);
    f.Value("pre_drop_sound", &UpgradesDeliveryWindow::BoxPreDropSound);
    f.Value("pre_drop_at", &UpgradesDeliveryWindow::BoxPreDropStartTime);
    f.Value("drop_sound", &UpgradesDeliveryWindow::BoxDropSound);
    f.Value("drop_at", &UpgradesDeliveryWindow::BoxDropStartTime);
    f.Value("open_sound", &UpgradesDeliveryWindow::BoxOpenSound);
    f.Value("open_at", &UpgradesDeliveryWindow::BoxOpenStartTime);
    f.Value("item_sound", &UpgradesDeliveryWindow::ItemAppearSound);
}

void UpgradesDeliveryWindow::Init() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    RemoveItems();
    ResetDrone();
    _queue.Init(*upgrades);
    SoundHelper::PlayInPool(DroneSound, this, false);
    CharacterAnimation->SetupAnimation(IdleAnimation, true);
    BubbleGroup->SetAlpha(_queue.HasDue() ? 0 : 1);
    if (_queue.HasDue())
        PlayDeliveryAnimation();
    else
        ShowUpgradesBubble();
    _subscriptions.When<Upgrade_DeliveryTimerComplete>(this,
                                                       &UpgradesDeliveryWindow::OnDeliveryTimerComplete);
    _subscriptions.When<Upgrade_DeliveryComplete>(this, &UpgradesDeliveryWindow::OnDeliveryComplete);
    HideHelp();
    ScrollAreaWrapper::TrySetupForChildren(Owner());
}

void UpgradesDeliveryWindow::DeInit() {
    RemoveItems();
    PaginationCreator->Reset();
    HorizontalScrollSnap->SetEnabled(false);
    _queue.Clear();
    _hudInFront.Lower();
    for (Sequence* sequence :
         {&_bubbleSequence, &_playBoxSoundsSequence, &_showDeliveredItemsSequence, &_collectItemsSequence})
        TweenHelper::ResetSequence(*sequence);
    SoundHelper::StopInPool(this);
    _rest.Stop();
    _deliveryAnimationsPlaying = false;
    DeliveryAnimation->OnCompleteAnimation.RemoveAll();
    HideHelp();
}

void UpgradesDeliveryWindow::UpdateUiState(bool isShown) {
    auto hud = UiManager::Instance();
    if (!hud) return;
    const auto isMoney = [](const BaseUI& ui) {
        const auto* counter = dynamic_cast<const CurrencyUI*>(&ui);
        return counter && counter->CurrencyType != CurrencyType::Prestige;
    };
    const auto money = hud->GetAllUi(isMoney);
    if (isShown) UiExtensions::Show(money);  // which lets them take taps
    UiExtensions::SetInteractable(money, !isShown);
    if (!isShown) return BaseWindow::UpdateUiState(false);
    UiExtensions::Hide(hud->GetAllUi([isMoney](const BaseUI& ui) { return !isMoney(ui); }));
}

void UpgradesDeliveryWindow::RemoveItems() {
    for (const Ref<UpgradeDeliveryItem>& item : std::exchange(_upgradeItems, {})) {
        if (!item) continue;
        item->DeInit();
        item->Owner().Destroy();
    }
    for (const Ref<UpgradeDeliveredItem>& item : std::exchange(_deliveredItems, {}))
        if (item) item->Owner().Destroy();
}

void UpgradesDeliveryWindow::ResetDrone() {
    DeliveryAnimation->OnCompleteAnimation.RemoveAll();
    DeliveryAnimation->SetupAnimation(StartAnimation, false);
    DeliveryAnimation->RewindToStartFrame();
    DeliveryAnimation->SetupTimeScale(0);
}

// ---- The bubble

// Takes no time if the bubble has this alpha already.
Sequence UpgradesDeliveryWindow::FadeBubble(float alpha) {
    const float seconds = BubbleGroup->Alpha() == alpha ? 0 : 0.2f;
    return Sequence::New().Append(Engine::FadeTo(BubbleGroup, alpha, seconds));
}

void UpgradesDeliveryWindow::ShowUpgradesBubble() {
    RemoveItems();
    ResetDrone();
    HideHelp();
    HorizontalScrollSnap->SetEnabled(false);
    Controller()->SetCanBeHiddenByPlayer(true);

    const UpgradeManager::Infos& list = _queue.Deliverable();
    PaginationCreator->CreateToggles(list.size() > 1 ? static_cast<int>(list.size()) : 0);
    Ref<Engine::ScrollView> pages = HorizontalScrollSnap->Get<Engine::ScrollView>();
    for (const UpgradeManager::Info& upgrade : list) {
        _upgradeItems.push_back(&CreateInstance(*UpgradeItemPrefab, pages->Content()));
        _upgradeItems.back()->Setup(upgrade);
        // After a box, the price fades in where the player has tapped to go on.
        const auto& price = _upgradeItems.back()->UpgradeDeliveryButtons->SpeedUpButton;
        if (BubbleGroup->Alpha() < 1)
            price->Owner().GetOrAdd<TapGuard>()->IgnoreTaps(2 * TapGuard::TimeToSee);
    }
    auto setUpPages = [this] {
        HorizontalScrollSnap->SetEnabled(_upgradeItems.size() > 1);
        HorizontalScrollSnap->UpdateLayout();
        HorizontalScrollSnap->GoToPage(0, true);
    };
    BubbleGroup->SetBlocksTouches(true);
    TweenHelper::ReplaceSequence(this, _bubbleSequence).Call({this, setUpPages}).Append(FadeBubble(1));
    DeliveredItemsRoot->SetActive(false);
    UiExtensions::Hide(Goals());
}

// ---- The box

void UpgradesDeliveryWindow::PlayDeliveryAnimation() {
    Controller()->SetCanBeHiddenByPlayer(false);
    BubbleGroup->SetBlocksTouches(false);
    TweenHelper::ReplaceSequence(this, _bubbleSequence)
        .Append(FadeBubble(0))
        .Call({this, &UpgradesDeliveryWindow::PlayStart});
    _deliveryAnimationsPlaying = true;
}

void UpgradesDeliveryWindow::PlayBoth(const std::string& animation) {
    DeliveryAnimation->OnCompleteAnimation.RemoveAll();
    DeliveryAnimation->SetupAnimation(animation, false);
    DeliveryAnimation->SetupTimeScale(1);
    CharacterAnimation->SetupAnimation(animation, false);
    CharacterAnimation->AddAnimation(IdleAnimation, true);
}

void UpgradesDeliveryWindow::PlayStart() {
    PlayBoth(StartAnimation);
    if (Says) Says->SetActive(true);
    DeliveryAnimation->OnCompleteAnimation.Subscribe(this, &UpgradesDeliveryWindow::PlayIdle);
}

void UpgradesDeliveryWindow::PlayIdle() {
    DeliveryAnimation->OnCompleteAnimation.RemoveAll();
    DeliveryAnimation->SetupAnimation(IdleAnimation, true);
    DeliveryAnimation->SetupTimeScale(1);
    CharacterAnimation->SetupAnimation(IdleAnimation, true);
    _help = Run(ShowHelp());
}

Engine::Task UpgradesDeliveryWindow::ShowHelp() {
    co_await Engine::Seconds(3);
    HelpView->SetActive(true);
}
void UpgradesDeliveryWindow::HideHelp() {
    _help.Stop();
    HelpView->SetActive(false);
    if (Says) Says->SetActive(false);
}

// ---- Taps

void UpgradesDeliveryWindow::Step() {
    if (Engine::Input::Current().IsPointerPressed()) OnTap();
}

void UpgradesDeliveryWindow::OnTap() {
    constexpr float Hurried = 3;
    _isHurried = true;
    if (_deliveryAnimationsPlaying) {
        Ref<Engine::SkeletonState> drone = DeliveryAnimation->PlaybackState();
        Ref<Engine::PlayedAnimation> played = drone ? drone->Current() : nullptr;
        if (played && played->Name() != ClickAnimation) {
            PlayClick();
        } else if (played) {
            DeliveryAnimation->SetupTimeScale(Hurried);
            if (_playBoxSoundsSequence.IsPlaying()) _playBoxSoundsSequence.SetTimeScale(Hurried);
        }
    }
    for (const Sequence& sequence : {_bubbleSequence, _showDeliveredItemsSequence, _collectItemsSequence})
        if (sequence.IsPlaying()) return sequence.SetTimeScale(Hurried);
}

void UpgradesDeliveryWindow::PlayClick() {
    TweenHelper::ResetSequence(_bubbleSequence);  // the sequence might still call `PlayStart`
    PlayBoth(ClickAnimation);
    DeliveryAnimation->OnCompleteAnimation.Subscribe(this, &UpgradesDeliveryWindow::ShowDeliveredItems);
    PlayBoxSounds();
    HideHelp();
    GameState::Instance().Get<VibrationController>().Vibrate();
}

void UpgradesDeliveryWindow::PlayBoxSounds() {
    const auto play = [this](const SoundId& sound) {
        return Engine::Callback<>(this, [sound] { SoundHelper::PlaySound(sound); });
    };
    TweenHelper::ReplaceSequence(this, _playBoxSoundsSequence);
    auto fadeDrone = [this] {
        // The animation may have been sped up.
        const float hurry = DeliveryAnimation->TimeScale() > 1 ? DeliveryAnimation->TimeScale() : 1;
        SoundHelper::StopInPool(this, DroneSoundFadeDuration / hurry);
    };
    _playBoxSoundsSequence.CallAt(BoxPreDropStartTime, play(BoxPreDropSound))
        .CallAt(BoxDropStartTime, play(BoxDropSound))
        .CallAt(BoxOpenStartTime, play(BoxOpenSound))
        .CallAt(DroneSoundStartFadeTime, {this, fadeDrone});
}

// ---- The upgrades

void UpgradesDeliveryWindow::ShowDeliveredItems() {
    DeliveryAnimation->OnCompleteAnimation.RemoveAll();
    HideHelp();
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    _deliveryAnimationsPlaying = true;
    DeliveredItemsRoot->SetActive(true);
    if (auto row = DeliveredItemsRoot->Get<Engine::LayoutGroup>()) row->SetEnabled(true);
    {
        UnsaveGroup step;
        for (const UpgradeManager::Info& upgrade : _queue.TakeBox()) {
            if (!upgrades->IsCompleteDelivery(upgrade->Name)) upgrades->CompleteDelivery(upgrade, 0);
            _deliveredItems.push_back(&CreateInstance(*DeliveredItemPrefab, DeliveredItemsRoot));
            _deliveredItems.back()->Setup(upgrade);
            _deliveredItems.back()->Owner().SetLocalScale({0, 0, 1});
        }
    }
    Sequence fade = FadeBubble(0);
    const float fadeTime = fade.Duration();
    TweenHelper::ReplaceSequence(this, _showDeliveredItemsSequence).Append(fade);
    float delay = 0;
    for (const Ref<UpgradeDeliveredItem>& item : _deliveredItems) {
        _showDeliveredItemsSequence
            .Insert(delay, Engine::ScaleTo(&item->Owner(), 1, 0.5f).Ease(Engine::Ease::OutBack))
            .CallAt(fadeTime + delay, {this, [sound = ItemAppearSound] { SoundHelper::PlaySound(sound); }});
        delay += 0.1f;
    }
    _showDeliveredItemsSequence.Call({this, &UpgradesDeliveryWindow::PlayCollectAnimation});
}

void UpgradesDeliveryWindow::PlayCollectAnimation() {
    TweenHelper::ReplaceSequence(this, _collectItemsSequence);
    const std::vector<Ref<FlyingRewardTarget>> goals = Goals();
    if (!goals.empty()) {
        _hudInFront.Raise(goals.front()->Owner(), Owner());
        goals.front()->Show(false);
    }
    if (!goals.empty() && !_deliveredItems.empty()) {
        if (auto row = DeliveredItemsRoot->Get<Engine::LayoutGroup>()) row->SetEnabled(false);
        std::ranges::reverse(_deliveredItems);
        for (const Ref<UpgradeDeliveredItem>& item : _deliveredItems) {
            const Sequence flight = item->GetFlyingAnimation(goals.front());
            if (flight.IsAlive())
                _collectItemsSequence.Insert(0, flight);
            else
                Tarvik::Log::TraceError(GameLogTag::Window, "FlyingAnimation is null");
        }
        _collectItemsSequence.Wait(0.5f);
    } else {
        // Without a flight, the upgrades stay in sight for a while.
        _collectItemsSequence.Wait(1.5f);
    }
    _isHurried = false;
    _collectItemsSequence.Call({this, [this] { _rest = Run(AwaitEndOfTaps()); }});
}

// Whoever still taps to hurry must not press what lies behind the window.
Engine::Task UpgradesDeliveryWindow::AwaitEndOfTaps() {
    for (int i = 0; i < 5 && !_queue.HasDue() && std::exchange(_isHurried, false); ++i)
        co_await Engine::Seconds(0.4f);
    OnCollected();
}

void UpgradesDeliveryWindow::OnCollected() {
    _deliveryAnimationsPlaying = false;
    _hudInFront.Lower();
    for (const Ref<UpgradeDeliveredItem>& item : std::exchange(_deliveredItems, {}))
        if (item) item->Owner().Destroy();
    if (_queue.HasDue()) return ShowDeliveredItems();
    if (_queue.Deliverable().empty()) return Controller()->HideWhenSeen();
    ShowUpgradesBubble();
}

// ---- Events

void UpgradesDeliveryWindow::OnDeliveryTimerComplete(const Upgrade_DeliveryTimerComplete& e) {
    _queue.AddDue(e.UpgradeInfo);
    if (!_deliveryAnimationsPlaying) PlayDeliveryAnimation();
}

void UpgradesDeliveryWindow::OnDeliveryComplete(const Upgrade_DeliveryComplete& e) {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (_deliveryAnimationsPlaying) {
        // Leaves out the upgrades that `ShowDeliveredItems` has just taken from the queue.
        if (_queue.IsExpected(e.UpgradeInfo)) _queue.AddDue(e.UpgradeInfo);
        return;
    }
    if (!upgrades) return;
    _queue.FindDue(*upgrades);
    if (_queue.HasDue()) PlayDeliveryAnimation();
}

}  // namespace Zadodir
