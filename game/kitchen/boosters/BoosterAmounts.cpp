#include "game/kitchen/boosters/BoosterAmounts.h"

#include "engine/core/Text.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/locale/TimeTexts.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/messages/LevelEvents.h"
#include "game/ui/widgets/SliderWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Tarvik::EventManager;

// ---- BoosterAmountView -------------------------------------------------------------------------------

void BoosterAmountView::Describe(Engine::Fields<BoosterAmountView>& f) {
    PARTS(f, Text);
    f.Value("type", &BoosterAmountView::Type);
}

void BoosterAmountView::Created() {
    EventManager::Subscribe<Booster_AmountChanged>(this, &BoosterAmountView::OnAmountChanged);
}

void BoosterAmountView::InitView(BoosterType type) {
    Type = type;
    auto boosters = BoosterManager::Instance();
    SetAmount(boosters ? boosters->GetBoosterAmount(type) : 0);
}

void BoosterAmountView::OnAmountChanged(const Booster_AmountChanged& e) {
    if (e.BoosterType == Type) SetAmount(e.BoosterAmount);
}

void BoosterAmountView::SetAmount(int32_t amount) {
    _amount = amount;
    Text->SetupText(AmountToString(amount));
}

std::string BoosterAmountView::AmountToString(int32_t amount) const {
    return amount > 99 ? "99+" : std::to_string(amount);
}

void FullBoosterAmountView::Describe(Engine::Fields<FullBoosterAmountView>& f) {
    f.Base<BoosterAmountView>();
    f.Value("use_amount_color", &FullBoosterAmountView::UseAmountColor);
    f.Value("amount_color", &FullBoosterAmountView::AmountColor);
    f.Value("text_color", &FullBoosterAmountView::TextColor);
}

std::string FullBoosterAmountView::AmountToString(int32_t amount) const {
    if (!UseAmountColor) return LocaleController::TranslateFormat(BoosterAmountId, amount);
    auto name = [](Engine::Color color) {
        return Engine::TextForm<Engine::Color>::Write(color.WithAlpha(1), {});
    };
    const std::string around = "<color=" + name(TextColor) + ">";
    return around + LocaleController::TranslateFormat(BoosterAmountId, "<color=" + name(AmountColor) + ">" +
                                                                           std::to_string(amount) + around);
}

// ---- EndlessBoosterTimer -----------------------------------------------------------------------------

void EndlessBoosterTimer::Describe(Engine::Fields<EndlessBoosterTimer>& f) {
    f.Value("Text", &EndlessBoosterTimer::TextWrapper).Required();
}

void EndlessBoosterTimer::Setup(BoosterType type) {
    _type = type;
    auto boosters = BoosterManager::Instance();
    const bool isEndless = boosters && boosters->IsEndlessBooster(type);
    Owner().SetActive(isEndless);
    if (!isEndless) return;
    TextWrapper->SetupText(PrettyTimer(boosters->GetEndlessBoosterTimeDelta(type)));
    EventManager::Subscribe<EndlessBooster_Tick>(this, &EndlessBoosterTimer::OnTick);
}

void EndlessBoosterTimer::OnTick(const EndlessBooster_Tick& e) {
    if (e.BoosterType == _type) TextWrapper->SetupText(PrettyTimer(e.TimeDelta));
}

std::string EndlessBoosterTimer::PrettyTimer(Tarvik::TimeDelta time) {
    return GetTimeString(time, 2, TimePrecision::Seconds);
}

// ---- BoosterLockView ---------------------------------------------------------------------------------

void BoosterLockView::Describe(Engine::Fields<BoosterLockView>& f) {
    f.Base<LockView>();
    PARTS(f, FadeGroup, UnlockProgressBar, OpensAfter);
}

void BoosterLockView::SetupLockedState(BoosterType type) {
    GraphicsLockView::SetupLockedState();
    FadeGroup->SetAlpha(1);
    auto levels = BaseLevelManager::Instance();
    const auto info = GameState::Instance().Get<DefsController>().GetBoosterInfo(type);
    if (!levels || !info) return;
    const auto level = static_cast<float>(levels->CurrentLevelId.LevelIndex);
    UnlockProgressBar->Slider()->SetValue(
        info->OpenLevel > 0 ? std::min(level / static_cast<float>(info->OpenLevel), 1.f) : 1);
    OpensAfter->SetupText(
        LocaleController::TranslateFormat("Windows.StartLevelWindow.BoosterLocked", info->OpenLevel));
}

// ---- BoosterPartProgressBar --------------------------------------------------------------------------

void BoosterPartProgressBar::Describe(Engine::Fields<BoosterPartProgressBar>& f) {
    PARTS(f, ProgressBar, ProgressAmount);
}

void BoosterPartProgressBar::Init(BoosterType type) {
    const BoostersController& boosters = GameState::Instance().Get<BoostersController>();
    _partsPerBooster = boosters.BoosterPartsRequired(type);
    _extraParts = _partsPerBooster == 0 ? 0 : boosters.GetBoosterPartsAmount(type) % _partsPerBooster;
    ShowText(_extraParts);
    Owner().SetActive(true);
    _currentProgress = boosters.BoosterPartsToBoosterCount(type, _extraParts);
    SetProgress(_currentProgress);
}

void BoosterPartProgressBar::SetupPreviousProgress(int32_t deltaParts) {
    if (_partsPerBooster == 0) return;
    float start = _currentProgress - static_cast<float>(deltaParts) / static_cast<float>(_partsPerBooster);
    if (start < -1e-6f) {  // the new parts have completed a booster
        _currentProgress += 1;
        start += 1;
        ShowText(_partsPerBooster + _extraParts);
    }
    SetProgress(start);
}

Engine::Tween BoosterPartProgressBar::GetProgressAnimation(float duration) {
    return Engine::TweenTo(Engine::Ref<BoosterPartProgressBar>(this), &BoosterPartProgressBar::Progress,
                           &BoosterPartProgressBar::SetProgress, _currentProgress, duration)
        .Ease(Engine::Ease::InOutSine);
}

void BoosterPartProgressBar::SetProgress(float progress) {
    _progress = progress;
    ProgressBar->Slider()->SetValue(progress > 1 ? progress - 1 : progress);
}

void BoosterPartProgressBar::ShowText(int32_t parts) {
    ProgressAmount->SetupText(Engine::Format("{0}/{1}", parts, _partsPerBooster));
}

}  // namespace Zadodir
