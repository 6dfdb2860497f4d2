// The cook who appears in StartLevelWindow before hard levels.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/core/basics/LevelId.h"
#include "game/kitchen/windows/DifficultyGradeView.h"

namespace Zadodir {

class HardLevelCharacter : public BaseDifficultyGradeView {
public:
    void Setup(DifficultyGrade difficultyGrade) override;
    void Setup(const LevelInfo& levelInfo) override;
    void DeInit() override;
};

// The cook advises the player to upgrade, or else praises the boosters that were selected after a loss.
class MonologueHardLevelCharacter final : public HardLevelCharacter {
public:
    static constexpr const char* TextId = "Windows.StartLevelWindow.HardLevelMonologue";
    static constexpr const char* NeedUpgradesTextId =
        "Windows.StartLevelWindow.HardLevelMonologue.NeedUpgrades";
    static constexpr const char* NeedBoostersTextId =
        "Windows.StartLevelWindow.HardLevelMonologue.NeedBoosters";

    Engine::Ref<Engine::Object> BubbleRoot;
    Engine::Ref<TextWrapper> Text;
    Engine::Ref<Engine::Component> BoosterLayout;  // implements IActiveBoosters; may be absent

    void Setup(DifficultyGrade difficultyGrade) override;
    void Setup(const LevelInfo& levelInfo) override;
    void DeInit() override;
    void Speak();

    static void Describe(Engine::Fields<MonologueHardLevelCharacter>& f);

private:
    bool HasPickedAfterLoss() const;

    std::optional<LevelId> _level;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
