/*
 * Drives the in-level booster buttons, their countdowns, the light in the HUD and the icons of
 * boosters that were chosen earlier. A click asks BoosterManager to use the booster or to open its
 * window; the button's look follows from Booster_Waiter or Booster_TastyTime, whose Active and
 * Paused flags go through SetupBoosterState. Pauses of the booster and of the game are stored
 * apart and joined in UpdatePause, so the end of one does not end the other. Init has to run
 * before those events, as it finds the button from which Type() reads the booster.
 */
#include "game/kitchen/boosters/InLevelBoosters.h"

#include "engine/tween/Targets.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/kitchen/boosters/BoosterButtons.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoosterView.h"
#include "game/kitchen/hud/TastyTimeTitleView.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

// ---- BoostRemainingTimeCounter -----------------------------------------------------------------------

void BoostRemainingTimeCounter::Describe(Engine::Fields<BoostRemainingTimeCounter>& f) {
    PARTS(f, Text);
    f.Value("punch_strength", &BoostRemainingTimeCounter::PunchStrength);
    f.Value("punch_duration", &BoostRemainingTimeCounter::PunchDuration);
}

// Without a BoosterManager nothing is set up: _duration keeps its initial 0, and StartCounter then
// returns at once.
void BoostRemainingTimeCounter::Init(BoosterType type) {
    auto boosters = BoosterManager::Instance();
    if (!boosters) return;
    Owner().SetActive(true);
    Text->Owner().SetActive(false);
    _duration = static_cast<float>(boosters->GetInLevelBoosterDuration(type));
}

void BoostRemainingTimeCounter::StartCounter() {
    if (_duration <= 0) return;  // the booster lasts as long as the level
    constexpr int Count = 3;
    Ref<Engine::Object> text = &Text->Owner();
    TweenHelper::ReplaceSequence(this, _seq);
    // This wait and the three rounds below add up to _duration. For a booster of 10 seconds, the
    // text appears after 7, shows 3, 2 and 1 at seconds 7, 8 and 9, and is hidden at 10.
    _seq.Wait(_duration - Count).Call({this, [text] { text->SetActive(true); }});
    for (int left = Count; left > 0; --left) {
        // A round lasts one second: the punch takes PunchDuration and the wait fills the rest, 0.5
        // + 0.5 with the default. This needs a PunchDuration of at most 1.
        _seq.Call({this, [this, left] { Text->SetupText(left); }})
            .Append(Engine::PunchScale(text, {PunchStrength, PunchStrength}, PunchDuration, {.Swings = 2}))
            .Wait(1 - PunchDuration);
    }
    _seq.Call({this, [text] { text->SetActive(false); }});
}

void BoostRemainingTimeCounter::SetupPause(bool pause) {
    pause ? _seq.Pause() : _seq.Play();
}

// ---- BaseInLevelBoostUI ------------------------------------------------------------------------------

void BaseInLevelBoostUI::Describe(Engine::Fields<BaseInLevelBoostUI>& f) {
    f.Value("Graphics", &BaseInLevelBoostUI::Graphics);
    f.List("counters", &BaseInLevelBoostUI::Counters);
    f.Value("Duplicate", &BaseInLevelBoostUI::Duplicate);
    f.Value("BoosterButton", &BaseInLevelBoostUI::BoosterButton);
}

BoosterType BaseInLevelBoostUI::Type() const {
    return BoosterButton->BoosterType;
}

void BaseInLevelBoostUI::Init() {
    // The button comes first, because Type() reads through it in the steps below. The searches run
    // only for parts that the content has not set.
    if (!BoosterButton) BoosterButton = Owner().GetBelow<SelectableBoosterButton>(Engine::Inactive::Include);
    if (Counters.empty()) Counters = Owner().AllBelow<BoostRemainingTimeCounter>(Engine::Inactive::Include);
    SetupButton();
    for (const Ref<BoostRemainingTimeCounter>& counter : Counters) counter->Init(Type());
    if (Duplicate) Duplicate->SetupInactiveView(Type());
    EventManager::Subscribe<OnPauseChanged>(this, &BaseInLevelBoostUI::OnPause);
}

void BaseInLevelBoostUI::SetupButton() {
    BoosterButton->Setup(Type(), nullptr);
    // SetupButton runs again whenever the amount changes, so the listener replaces the earlier
    // one; otherwise one click would call OnClick several times.
    BoosterButton->RemoveAllAndAddListener({this, &BaseInLevelBoostUI::OnClick});
    BoosterButton->SetSelected(_active);
}

// Init of this class does not subscribe this handler; the derived classes do that in their own
// Init.
void BaseInLevelBoostUI::OnAmountChanged(const Booster_AmountChanged& e) {
    if (e.BoosterType == Type()) SetupButton();
}

void BaseInLevelBoostUI::OnClick() {
    auto level = LevelProcessManager::Instance();
    auto boosters = BoosterManager::Instance();
    if (!level || !level->IsLevelActive() || !boosters || boosters->IsBoosterActive(Type())) return;
    // The window opens only if the use failed and the player lacks the parts for a whole booster.
    // If the use was refused although the player has one, the click does nothing.
    if (!boosters->TryUseBooster(Type()) && !boosters->HasBooster(Type()))
        boosters->ShowBoosterWindow(Type(), false);
}

void BaseInLevelBoostUI::SetupBoosterState(bool active, bool paused) {
    // The active state goes first, so that a pause which begins with this same event also holds
    // the countdown that has just been started.
    SetupActiveState(active);
    _boostPaused = paused;
    UpdatePause();
}

void BaseInLevelBoostUI::SetupActiveState(bool active) {
    // Events can repeat the same Active value, for example when only Paused differs. Returning
    // here keeps such an event from starting the countdown again.
    if (std::exchange(_active, active) == active) return;
    BoosterButton->SetSelected(active);
    if (Duplicate) active ? Duplicate->OnSelectView(Type()) : Duplicate->SetupInactiveView(Type());
    if (!active) return;
    for (const Ref<BoostRemainingTimeCounter>& counter : Counters) counter->StartCounter();
}

void BaseInLevelBoostUI::OnPause(const OnPauseChanged& e) {
    // Goes through the virtual method so that TastyTimeBoostUI can pause its title as well.
    SetupGamePausedState(e.IsPaused);
}
void BaseInLevelBoostUI::SetupGamePausedState(bool isPaused) {
    _gamePaused = isPaused;
    UpdatePause();
}

void BaseInLevelBoostUI::UpdatePause() {
    if (Duplicate) Duplicate->Hold(_boostPaused);  // the game's pause already stops the animation
    const bool paused = _boostPaused || _gamePaused;
    // Only a change of the joined state is passed on. If the booster is paused and then the game
    // too, resuming the game leaves _boostPaused true, so the countdown goes on standing still.
    if (std::exchange(_paused, paused) == paused) return;
    if (Graphics) Graphics->SetupPause(paused);
    for (const Ref<BoostRemainingTimeCounter>& counter : Counters) counter->SetupPause(paused);
}

// ---- WaiterBoostUI -----------------------------------------------------------------------------------

void WaiterBoostUI::Init() {
    BaseInLevelBoostUI::Init();
    EventManager::Subscribe<Booster_Waiter>(this, &WaiterBoostUI::OnWaiter);
    // The handler is protected in the base, so its address has to be taken through the derived
    // class.
    EventManager::Subscribe<Booster_AmountChanged>(this, &WaiterBoostUI::OnAmountChanged);
}
void WaiterBoostUI::OnWaiter(const Booster_Waiter& e) {
    SetupBoosterState(e.Active, e.Paused);
}

// ---- TastyTimeBoostUI --------------------------------------------------------------------------------

void TastyTimeBoostUI::Describe(Engine::Fields<TastyTimeBoostUI>& f) {
    f.Base<BaseInLevelBoostUI>();
    f.Value("TitleView", &TastyTimeBoostUI::TitleView);
}

void TastyTimeBoostUI::Init() {
    BaseInLevelBoostUI::Init();
    if (TitleView) TitleView->Init();
    EventManager::Subscribe<Booster_TastyTime>(this, &TastyTimeBoostUI::OnTastyTime);
    EventManager::Subscribe<Booster_AmountChanged>(this, &TastyTimeBoostUI::OnAmountChanged);
}
void TastyTimeBoostUI::OnTastyTime(const Booster_TastyTime& e) {
    SetupBoosterState(e.Active, e.Paused);
}

void TastyTimeBoostUI::SetupActiveState(bool active) {
    BaseInLevelBoostUI::SetupActiveState(active);
    if (active && TitleView) TitleView->PlayAnimation();
}

void TastyTimeBoostUI::SetupGamePausedState(bool isPaused) {
    // Remembers the game's pause alone, so a repeated pause event does not reach the title again.
    // A pause of the booster itself does not come through here and leaves the title running.
    if (std::exchange(_isTitlePaused, isPaused) == isPaused) return;
    BaseInLevelBoostUI::SetupGamePausedState(isPaused);
    if (TitleView) TitleView->SetupAnimationPause(isPaused);
}

// ---- InLevelBoostBarView -----------------------------------------------------------------------------

void InLevelBoostBarView::Describe(Engine::Fields<InLevelBoostBarView>& f) {
    PARTS(f, BarAnimation);
    f.Value("animation", &InLevelBoostBarView::AnimationName);
}

void InLevelBoostBarView::Init(CommonKitchenStarter&) {
    EventManager::Subscribe<Booster_Waiter>(this, &InLevelBoostBarView::OnWaiter);
    EventManager::Subscribe<Booster_TastyTime>(this, &InLevelBoostBarView::OnTastyTime);
}
void InLevelBoostBarView::PostInit(CommonKitchenStarter&) {
    Owner().SetActive(false);
}

void InLevelBoostBarView::OnWaiter(const Booster_Waiter& e) {
    Update(e.Active);
}
void InLevelBoostBarView::OnTastyTime(const Booster_TastyTime& e) {
    Update(e.Active);
}

void InLevelBoostBarView::Update(bool hasBegun) {
    const LevelController& level = GameState::Instance().Get<LevelController>();
    // An event speaks for one booster, but the light serves two, so both are looked up in the
    // level's state. That state has to be up to date when the event is sent. If the Waiter ends
    // while TastyTime is active, neither branch below runs and the light stays as it is.
    const bool isAnyActive =
        level.BoosterActive(BoosterType::Waiter) || level.BoosterActive(BoosterType::TastyTime);
    Owner().SetActive(isAnyActive);
    if (hasBegun) {
        BarAnimation->Show();
        BarAnimation->SetupAnimation(AnimationName, false);
    } else if (!isAnyActive) {
        BarAnimation->ClearTracks();
        BarAnimation->Hide();
    }
}

// ---- BoosterUI ---------------------------------------------------------------------------------------

void BoosterUI::Describe(Engine::Fields<BoosterUI>& f) {
    PARTS(f, BoosterImage);
    f.Value("type", &BoosterUI::Type);
}

void BoosterUI::Created() {
    // Boosters that start later, such as those from the pause window, arrive through this event;
    // Init only catches up with those that are already active.
    EventManager::Subscribe<Booster_Activated>(this, &BoosterUI::OnActivated);
}
void BoosterUI::OnActivated(const Booster_Activated& e) {
    if (e.BoosterType == Type) Show(true);
}

// Boosters that were selected before the level are already active when the kitchen is set up.
void BoosterUI::Init() {
    const auto boosters = BoosterManager::Instance();
    // A missing BoosterManager counts as an inactive booster, so the icon is hidden.
    Show(boosters && boosters->IsBoosterActive(Type));
}

void BoosterUI::Show(bool isActive) {
    Owner().SetActive(isActive);
    if (isActive) BoosterImage->SetColor(Engine::Color::White());
}

}  // namespace Zadodir
