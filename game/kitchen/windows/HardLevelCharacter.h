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

// Speaks of upgrades that can be had, or praises the boosters that the player takes along after a loss. Otherwise she
// says nothing.
class MonologueHardLevelCharacter final : public HardLevelCharacter {
public:
    static constexpr const char* TextId = "Windows.StartLevelWindow.HardLevelMonologue";
    static constexpr const char* NeedUpgradesTextId =
        "Windows.StartLevelWindow.HardLevelMonologue.NeedUpgrades";
    static constexpr const char* NeedBoostersTextId =
        "Windows.StartLevelWindow.HardLevelMonologue.NeedBoosters";

    Engine::Ref<Engine::Object> BubbleRoot;
    Engine::Ref<TextWrapper> Text;
    Engine::Ref<Engine::Component> BoosterLayout;  // one that is an IActiveBoosters; may be absent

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
