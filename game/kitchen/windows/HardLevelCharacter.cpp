#include "game/kitchen/windows/HardLevelCharacter.h"

#include "engine/object/Object.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/IActiveBoosters.h"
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
    if (!Text || !BubbleRoot) return;  // a tutorial takes Text away while it shows its own words
    const Engine::Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    const char* words = upgrades && upgrades->CanShowUpgradeAttention() ? NeedUpgradesTextId
                        : HasPickedAfterLoss()                          ? NeedBoostersTextId
                                                                        : nullptr;
    BubbleRoot->SetActive(words != nullptr);
    if (words) Text->SetupText(LocaleController::Translate(words));
}

bool MonologueHardLevelCharacter::HasPickedAfterLoss() const {
    auto* boosters = BoosterLayout ? BoosterLayout->As<IActiveBoosters>() : nullptr;
    return _level && boosters && !boosters->ActiveBoosters().empty() &&
           GameState::Instance().Get<ProgressController>().GetLevelTryCount(*_level) >= 1;
}

}  // namespace Zadodir
