// Comes on hard levels, in one of the views that show how hard a level is.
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

// Says what would help: better machines, or the boosters that the player has just picked. Otherwise she cheers them on.
class MonologueHardLevelCharacter final : public HardLevelCharacter {
public:
    static constexpr const char* TextId = "Windows.StartLevelWindow.HardLevelMonologue";
    static constexpr const char* NeedUpgradesTextId =
        "Windows.StartLevelWindow.HardLevelMonologue.NeedUpgrades";
    static constexpr const char* NeedBoostersTextId =
        "Windows.StartLevelWindow.HardLevelMonologue.NeedBoosters";
    static constexpr const char* AfterLossTextId = "Windows.StartLevelWindow.HardLevelMonologue.AfterLoss";

    Engine::Ref<Engine::Object> BubbleRoot;
    Engine::Ref<TextWrapper> Text;
    Engine::Ref<Engine::Component> BoosterLayout;  // one that is an IActiveBoosters; may be absent

    void Setup(DifficultyGrade difficultyGrade) override;
    void Setup(const LevelInfo& levelInfo) override;
    void DeInit() override;

    static void Describe(Engine::Fields<MonologueHardLevelCharacter>& f);

private:
    void Speak();
    bool NeedsUpgrades() const;
    bool HasPickedWell() const;
    static bool HasTried();

    std::optional<LevelId> _level;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
