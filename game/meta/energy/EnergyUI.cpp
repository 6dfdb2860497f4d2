#include "game/meta/energy/EnergyUI.h"

#include "engine/object/Object.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/locale/TimeTexts.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;
using Tarvik::TimeDelta;

static bool IsInStrikeEvent() {
    return GameState::Instance().Get<SceneController>().GetCurrentScene().Type == SceneType::StrikeEvent;
}

void EnergyUI::Describe(Engine::Fields<EnergyUI>& f) {
    f.Base<FlyingRewardTarget>();
    f.Value("Value", &EnergyUI::EnergyTmp).Required();
    f.Value("Bar", &EnergyUI::EnergyBar).Required();
    f.Value("NextTime", &EnergyUI::EnergyTimer).Required();
    f.Value("EndlessTime", &EnergyUI::EndlessEnergyTimer).Required();
    PARTS(f, PlusIcon, EndlessIcon);
}

bool EnergyUI::IsOfType(const RewardItemInfo& info) const {
    return info.Type == RewardItemType::Energy || info.Type == RewardItemType::EndlessEnergy;
}

void EnergyUI::Init() {
    FlyingRewardTarget::Init();
    _button = Get<ButtonWrapper>();
    _button->RemoveAllAndAddListener({this, &EnergyUI::OnClick});
    if (EnergyManager::Instance()) _energy = EnergyManager::Instance()->CurrentEnergy();
    UpdateView();
    EventManager::Subscribe<EnergyChanged>(this, &EnergyUI::OnEnergyChanged);
    EventManager::Subscribe<EndlessEnergy_Changed>(this, &EnergyUI::OnEndlessEnergyChanged);
    EventManager::Subscribe<EnergyTick>(this, &EnergyUI::ShowTimes);
    EventManager::Subscribe<EndlessEnergyTick>(this, &EnergyUI::ShowTimes);
    EventManager::Subscribe<Window_Show>(this, &EnergyUI::OnWindow);
    EventManager::Subscribe<Window_Hide>(this, &EnergyUI::OnWindowHidden);
    if (IsInStrikeEvent()) Show(true);
}

void EnergyUI::OnClick() {
    TellPublisher("self_button_click", {{"add_token_click", "3"}});
    if (EnergyManager::Instance()) EnergyManager::Instance()->ShowEnergyWindow(false);
}

// ---- Content -----------------------------------------------------------------------------------------

bool EnergyUI::IsEndless() const {
    return _showPreviousValues ? _wasEndlessEnergyActive
                               : EnergyManager::Instance() && EnergyManager::Instance()->IsEndlessEnergy();
}

void EnergyUI::UpdateView() {
    const Ref<EnergyManager> energy = EnergyManager::Instance();
    if (!energy) return;
    const bool isEndless = IsEndless();
    const int32_t amount = energy->CurrentEnergy() - (_showPreviousValues ? _deltaEnergy : 0);
    const int32_t most = energy->MaxEnergy();
    EnergyTmp->Owner().SetActive(!isEndless);
    EnergyTmp->SetupText({std::to_string(amount), "/", std::to_string(most)});
    EnergyBar->SetFill(
        isEndless || most == 0 ? 1 : std::min(1.f, static_cast<float>(amount) / static_cast<float>(most)));
    EnergyTimer->Owner().SetActive(!isEndless && amount < most);
    PlusIcon->SetActive(_takesTaps && !isEndless);
    EndlessIcon->SetActive(isEndless);
    EndlessEnergyTimer->Owner().SetActive(isEndless);
    _button->Button()->SetInteractable(_takesTaps && !isEndless);
    ShowTimes();
}

void EnergyUI::ShowTimes() {
    const Ref<EnergyManager> energy = EnergyManager::Instance();
    if (!energy) return;
    const auto text = [](TimeDelta time) { return GetTimeString(time, 2, TimePrecision::Seconds); };
    EnergyTimer->SetupText(
        {LocaleController::Translate("UI.Energy.EnergyRecovery"), text(energy->DeliveryDelta())});
    const TimeDelta waiting = _showPreviousValues ? _deltaEndlessEnergy : TimeDelta();
    EndlessEnergyTimer->SetupText(text(energy->EndlessEnergyDelta() - waiting));
}

void EnergyUI::SetInteractable(bool enable) {
    FlyingRewardTarget::SetInteractable(enable);
    _takesTaps = enable;
    UpdateView();
}

// ---- Events ------------------------------------------------------------------------------------------

void EnergyUI::OnEnergyChanged(const EnergyChanged& e) {
    // `ChangeAmount` also has what found no room.
    _deltaEnergy = e.Energy - std::exchange(_energy, e.Energy);
    UpdateView();
    const Ref<Engine::Object> counter = &Owner();
    TweenHelper::ReplaceSequence(this, _sequence);
    _sequence.Append(ScaleTo(counter, 1.2f, 0.3f)).Append(ScaleTo(counter, 1, 0.4f));
}

void EnergyUI::OnEndlessEnergyChanged(const EndlessEnergy_Changed& e) {
    _deltaEndlessEnergy = e.ChangeAmount;
    _wasEndlessEnergyActive = e.RemainingTime != e.ChangeAmount;
    UpdateView();
}

void EnergyUI::SetupCounterAnimation(int) {
    TweenHelper::ResetSequence(_sequence);
    if (EnergyManager::Instance() && EnergyManager::Instance()->IsEndlessEnergy() &&
        _deltaEndlessEnergy.IsZero())
        return;
    _showPreviousValues = true;
    UpdateView();
}

void EnergyUI::StartAnimation() {
    TweenHelper::ReplaceSequence(this, _sequence);
    _sequence.Append(PunchScale(&Owner(), {0.15f, 0.15f}, 0.5f, {.Swings = 3}));
    EndCounterAnimation();
}

void EnergyUI::EndCounterAnimation() {
    _deltaEnergy = 0;
    _deltaEndlessEnergy = {};
    _showPreviousValues = false;
    UpdateView();
}

void EnergyUI::OnWindowHidden() {
    const Ref<VelkManager> publisher = VelkManager::Instance();
    if (IsInStrikeEvent() && publisher)
        publisher->StartDelayedCall({this, [this] { Show(true); }}, 0.2f, true);
}

void EnergyUI::OnWindow(const Window_Show& e) {
    if (e.WindowController && e.WindowController->Get<StartLevelWindow>()) Show(true);
}

}  // namespace Zadodir
