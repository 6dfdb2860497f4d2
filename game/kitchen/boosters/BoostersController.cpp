#include "game/kitchen/boosters/BoostersController.h"

#include <limits>

#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/rewards/RewardItem.h"

namespace Zadodir {

using Engine::DateTime;
using Tarvik::Contains;
using Tarvik::EventManager;
using Tarvik::Log;
using Tarvik::TimeDelta;

void BoostersControllerState::Describe(Engine::Fields<BoostersControllerState>& f) {
    f.Base<BaseState>();
    f.Value("BoostersPartsAmount", &BoostersControllerState::BoostersPartsAmount);
    f.Value("TutorialBoostersPartsAmount", &BoostersControllerState::TutorialBoostersPartsAmount);
    f.Value("EndlessBoostersTimes", &BoostersControllerState::EndlessBoostersTimes);
    f.List("UnlockedBoosters", &BoostersControllerState::UnlockedBoosters);
    f.List("ShownBoosterUnlockAnimations", &BoostersControllerState::ShownBoosterUnlockAnimations);
    f.Value("AvailableAdPreLevelBoost", &BoostersControllerState::AvailableAdPreLevelBoost);
    f.Value("AdPreLevelBoostLevel", &BoostersControllerState::AdPreLevelBoostLevel);
    f.Value("WaiterEndlessLevelId", &BoostersControllerState::WaiterEndlessLevelId);
    f.Value("TastyTimeEndlessLevelId", &BoostersControllerState::TastyTimeEndlessLevelId);
}

void BoostersController::PostLoad() {
    StateControllerOf::PostLoad();
    _subscriptions.When<LevelFinished>(this, &BoostersController::OnLevelFinished);
    // Boosters that the player already has are unlocked, whatever their OpenLevel.
    for (const BoosterInfo& info : Owner().Get<DefsController>().AllBoosters())
        if (HasBooster(info.Type) || IsEndlessBoosterActive(info.Type)) Unlock(info.Type);
}
// ---- Properties --------------------------------------------------------------------------------------

std::shared_ptr<const BoosterInfo> BoostersController::GetBoosterInfo(BoosterType type) const {
    return Owner().Get<DefsController>().GetBoosterInfo(type);
}

const BoosterInfo& BoostersController::InfoOf(BoosterType type) const {
    static const BoosterInfo none{
        .Type = BoosterType::None, .PartsCount = 1, .PackCount = 1, .BoosterPrice = 0};
    const auto info = GetBoosterInfo(type);
    return info ? *info : none;
}

int32_t BoostersController::GetWholeBoosterCountFromParts(BoosterType type, int32_t partsCount) const {
    return type == BoosterType::None ? 0 : InfoOf(type).GetWholeCount(partsCount);
}
float BoostersController::BoosterPartsToBoosterCount(BoosterType type, int32_t partsCount) const {
    const auto info = GetBoosterInfo(type);
    return info ? info->GetCount(partsCount) : 0;
}

// ---- Parts -------------------------------------------------------------------------------------------

static int32_t AmountIn(const BoostersControllerState::Parts& parts, BoosterType type) {
    const int32_t* amount = parts.Find(type);
    return amount ? *amount : 0;
}
static void Keep(BoostersControllerState::Parts& parts, BoosterType type, int64_t amount) {
    parts.Set(type,
              static_cast<int32_t>(std::clamp<int64_t>(amount, 0, std::numeric_limits<int32_t>::max())));
}

int32_t BoostersController::GetBoosterPartsAmount(BoosterType type) const {
    const int64_t all = int64_t{AmountIn(State->BoostersPartsAmount, type)} +
                        AmountIn(State->TutorialBoostersPartsAmount, type);
    return static_cast<int32_t>(std::min<int64_t>(all, std::numeric_limits<int32_t>::max()));
}
int32_t BoostersController::GetBoosterAmount(BoosterType type) const {
    return InfoOf(type).GetWholeCount(GetBoosterPartsAmount(type));
}

void BoostersController::TellAmount(BoosterType type, int32_t before, std::string_view reason) const {
    const int32_t amount = GetBoosterAmount(type);
    if (amount != before)
        EventManager::Fire(Booster_AmountChanged{type, amount, amount - before, std::string(reason)});
}

bool BoostersController::TrySpendBoosterParts(BoosterType type) {
    if (!HasBooster(type)) return false;
    const int32_t before = GetBoosterAmount(type);
    const int32_t needed = BoosterPartsRequired(type);
    const int32_t fromTutorial = std::min(AmountIn(State->TutorialBoostersPartsAmount, type), needed);
    Keep(State->TutorialBoostersPartsAmount, type,
         int64_t{AmountIn(State->TutorialBoostersPartsAmount, type)} - fromTutorial);
    if (needed > fromTutorial)
        Keep(State->BoostersPartsAmount, type,
             int64_t{AmountIn(State->BoostersPartsAmount, type)} - (needed - fromTutorial));
    TellAmount(type, before, "default");
    Owner().Save(true);
    return true;
}

int32_t BoostersController::GetTutorialPartsAmount(BoosterType type) const {
    return AmountIn(State->TutorialBoostersPartsAmount, type);
}

void BoostersController::ReturnBoosterParts(BoosterType type, int32_t tutorialParts) {
    const int32_t before = GetBoosterAmount(type), own = BoosterPartsRequired(type) - tutorialParts;
    Keep(State->TutorialBoostersPartsAmount, type, int64_t{GetTutorialPartsAmount(type)} + tutorialParts);
    Keep(State->BoostersPartsAmount, type, int64_t{AmountIn(State->BoostersPartsAmount, type)} + own);
    TellAmount(type, before, "default");
    Owner().Save(true);
}

void BoostersController::AddBoosterParts(BoosterType type, int32_t addAmount, std::string_view source) {
    if (addAmount < 0)
        return Log::TraceErrorFormat(GameLogTag::State, "Invalid 'addAmount' value '{0}'", addAmount);
    const int32_t before = GetBoosterAmount(type);
    Keep(State->BoostersPartsAmount, type, int64_t{AmountIn(State->BoostersPartsAmount, type)} + addAmount);
    if (HasBooster(type)) Unlock(type);
    TellAmount(type, before, source);
    Owner().Save(true);
}

void BoostersController::AddBoostersForTutorial(BoosterType type, int32_t amount) {
    if (amount < 0) return Log::TraceErrorFormat(GameLogTag::State, "Invalid 'amount' value '{0}'", amount);
    const int32_t held = AmountIn(State->TutorialBoostersPartsAmount, type);
    const int32_t missing = amount - InfoOf(type).GetWholeCount(held);
    if (missing <= 0) return;
    const int32_t before = GetBoosterAmount(type);
    Keep(State->TutorialBoostersPartsAmount, type, held + int64_t{BoosterPartsRequired(type)} * missing);
    TellAmount(type, before, "tutorial");
    Owner().Save(true);
}

void BoostersController::SetBoosterPartsAmount(BoosterType type, int32_t partsAmount,
                                               std::string_view reason) {
    const int32_t before = GetBoosterAmount(type);
    State->BoostersPartsAmount.Set(type, partsAmount);
    Owner().Save(true);
    TellAmount(type, before, reason);
}

// ---- Free boosters -----------------------------------------------------------------------------------

DateTime BoostersController::Now() const {
    return Owner().Get<TimeController>().InterpolatedTime();
}

DateTime BoostersController::GetEndlessBoosterEndTime(BoosterType type) const {
    const DateTime* end = State->EndlessBoostersTimes.Find(type);
    return end ? *end : DateTime();
}
TimeDelta BoostersController::GetEndlessBoosterTimeDelta(BoosterType type) const {
    return TimeDelta::FromSpan(std::max<int64_t>(GetEndlessBoosterEndTime(type) - Now(), 0));
}
// Stays true until CompleteEndlessBooster, even if the time is over.
bool BoostersController::IsEndlessBoosterActive(BoosterType type) const {
    return State->EndlessBoostersTimes.Find(type) != nullptr;
}
bool BoostersController::IsAnyEndlessBoosterActive() const {
    return !State->EndlessBoostersTimes.empty();
}
std::vector<BoosterType> BoostersController::EndlessBoosters() const {
    std::vector<BoosterType> types;
    for (const auto& [type, end] : State->EndlessBoostersTimes) types.push_back(type);
    return types;
}

void BoostersController::AddEndlessBooster(BoosterType type, TimeDelta timeSpan) {
    State->EndlessBoostersTimes.Set(type, std::max(GetEndlessBoosterEndTime(type), Now()) + timeSpan.Span);
    EventManager::Fire(Booster_EndlessChanged{type, true});
    Owner().Save(true);
}

void BoostersController::AddEndlessBoosterForTutorial(BoosterType type, TimeDelta duration) {
    const TimeDelta left = GetEndlessBoosterTimeDelta(type);
    if (left <= duration) AddEndlessBooster(type, duration - left);
}

void BoostersController::CompleteEndlessBooster(BoosterType type) {
    State->EndlessBoostersTimes.Erase(type);
    EventManager::Fire(Booster_EndlessChanged{type, false});
    Owner().Save(true);
}

void BoostersController::SetInfiniteInLevelBoosterLevel(BoosterType type, const LevelId& level) {
    if (type == BoosterType::TastyTime) State->TastyTimeEndlessLevelId = level;
    if (type == BoosterType::Waiter) State->WaiterEndlessLevelId = level;
    Owner().Save(true);
}

bool BoostersController::IsFreeInLevelBoostActivation(BoosterType type, const LevelId& level) const {
    if (level == LevelId::Empty) return false;
    if (type == BoosterType::TastyTime) return State->TastyTimeEndlessLevelId == level;
    if (type == BoosterType::Waiter) return State->WaiterEndlessLevelId == level;
    Log::TraceErrorFormat(GameLogTag::Behaviour,
                          "BoostersController.IsFreeInLevelBoostActivation(): boosterType \"{0}\" is not an "
                          "in-level boost!",
                          Engine::EnumName(type));
    return false;
}

// ---- Unlocks -----------------------------------------------------------------------------------------

bool BoostersController::IsBoosterUnlocked(BoosterType type) const {
    return Contains(State->UnlockedBoosters, type);
}
bool BoostersController::Unlock(BoosterType type) {
    if (type == BoosterType::None || IsBoosterUnlocked(type)) return false;
    State->UnlockedBoosters.push_back(type);
    return true;
}

void BoostersController::OnLevelFinished(const LevelFinished& e) {
    if (e.Win) UpdateUnlocks();
}

void BoostersController::UpdateUnlocks() {
    const int32_t finished = Owner().Get<ProgressController>().FinishedLevelsCount();
    bool isAnyOpen = false;
    for (const BoosterInfo& info : Owner().Get<DefsController>().AllBoosters())
        if (info.OpenLevel <= finished) {
            Unlock(info.Type);
            isAnyOpen = true;
        }
    if (isAnyOpen) Owner().Save(false);
}

void BoostersController::UnlockAllBoosters() {
    for (const BoosterInfo& info : Owner().Get<DefsController>().AllBoosters()) Unlock(info.Type);
    Owner().Save(true);
}

void BoostersController::UnlockBoostsForReward(const std::vector<std::shared_ptr<RewardItem>>& rewards) {
    bool isAnyNew = false;
    for (const auto& reward : rewards) {
        if (reward->Type() != RewardItemType::Booster && reward->Type() != RewardItemType::EndlessBooster)
            continue;
        const auto named = Engine::TableOf<BoosterType>().Read(reward->Name());
        if (named && Unlock(static_cast<BoosterType>(*named))) isAnyNew = true;
    }
    if (isAnyNew) Owner().Save(true);
}

bool BoostersController::IsBoosterUnlockAnimationShown(BoosterType type) const {
    return Contains(State->ShownBoosterUnlockAnimations, type);
}
void BoostersController::ShownBoosterUnlockAnimation(BoosterType type) {
    if (IsBoosterUnlockAnimationShown(type)) return;
    State->ShownBoosterUnlockAnimations.push_back(type);
    Owner().Save(false);
}

// ---- The booster of an advert ------------------------------------------------------------------------

bool BoostersController::HasPreLevelAdBooster(const LevelId& level) const {
    const LevelId& earnedFor = State->AdPreLevelBoostLevel;
    return State->AvailableAdPreLevelBoost != BoosterType::None &&
           earnedFor.RestaurantName() == level.RestaurantName() && earnedFor.LevelIndex == level.LevelIndex;
}

void BoostersController::SetPreLevelAdBooster(BoosterType type, const LevelId& targetLevel) {
    if (type == BoosterType::None) PreviousAdBoosterType = State->AvailableAdPreLevelBoost;
    State->AvailableAdPreLevelBoost = type;
    State->AdPreLevelBoostLevel = targetLevel;
    Owner().Save(false);
}

}  // namespace Zadodir
