#include "game/kitchen/windows/HardLevelCharacter.h"

#include "engine/object/Object.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/IActiveBoosters.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

// ---- HardLevelCharacter

void HardLevelCharacter::Setup(DifficultyGrade difficultyGrade) {
    Owner().SetActive(difficultyGrade >= DifficultyGrade::Hard);
}
void HardLevelCharacter::Setup(const LevelInfo& levelInfo) {
    Setup(levelInfo.DifficultyGrade);
}
void HardLevelCharacter::DeInit() {
    Owner().SetActive(false);
}

// ---- MonologueHardLevelCharacter

void MonologueHardLevelCharacter::Describe(Engine::Fields<MonologueHardLevelCharacter>& f) {
    f.Value("BubbleRoot", &MonologueHardLevelCharacter::BubbleRoot);
    f.Value("Text", &MonologueHardLevelCharacter::Text);
    f.Value("BoosterLayout", &MonologueHardLevelCharacter::BoosterLayout);
}

void MonologueHardLevelCharacter::Setup(DifficultyGrade difficultyGrade) {
    HardLevelCharacter::Setup(difficultyGrade);
    _subscriptions.End();
    if (!Owner().IsActiveSelf()) return;
    Speak();
    _subscriptions.When<Booster_Selected>(this, &MonologueHardLevelCharacter::Speak);
}

void MonologueHardLevelCharacter::Setup(const LevelInfo& levelInfo) {
    _level = levelInfo.Id;
}

void MonologueHardLevelCharacter::DeInit() {
    HardLevelCharacter::DeInit();
    _level.reset();
    _subscriptions.End();
}

void MonologueHardLevelCharacter::Speak() {
    const bool isLost = GameState::Instance().Get<LevelController>().IsFaile && HasTried();
    const char* words = NeedsUpgrades()   ? NeedUpgradesTextId
                        : HasPickedWell() ? NeedBoostersTextId
                        : isLost          ? AfterLossTextId
                                          : TextId;
    if (BubbleRoot) BubbleRoot->SetActive(true);
    if (Text) Text->SetupText(LocaleController::Translate(words));
}

bool MonologueHardLevelCharacter::NeedsUpgrades() const {
    auto upgrades = UpgradeManager::Instance();
    // Whoever has just bought one has heard it.
    return upgrades && upgrades->WouldAnyHelpInLevel() && upgrades->GetDeliverableUpgrades().empty();
}

// Whoever has lost the level before has a reason to take boosters along.
bool MonologueHardLevelCharacter::HasPickedWell() const {
    auto* boosters = BoosterLayout ? BoosterLayout->As<IActiveBoosters>() : nullptr;
    return _level && boosters && !boosters->ActiveBoosters().empty() && HasTried();
}

// This very level: what was lost last may have been one of an event. A prestige level counts for itself.
bool MonologueHardLevelCharacter::HasTried() {
    const auto levels = BaseLevelManager::Instance();
    return levels &&
           GameState::Instance().Get<ProgressController>().GetLevelTryCount(levels->CurrentLevelId) >= 1;
}

}  // namespace Zadodir
