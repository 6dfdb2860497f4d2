// Counters of the kitchen's HUD: the progress towards the level's goal, the remaining orders, and the earned money.
#pragma once

#include "engine/object/Component.h"
#include "game/core/sound/SoundId.h"
#include "game/core/time/KitchenMotion.h"

namespace Engine {
class CanvasGroup;
class Image;
}  // namespace Engine

namespace Zadodir {

class TextWrapper;
class UiSkeletonWrapper;
struct LevelOrdersAmountChanged;
struct LevelTargetProgressChanged;

class GoalUI final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> ProgressBarSprite;

    int32_t Goal() const { return _goal; }
    int32_t CurrentProgress() const { return _progress; }
    void SetGoal(int32_t goal);
    void SetCurrentProgress(int32_t progress);

    static void Describe(Engine::Fields<GoalUI>& f);
    void Created() override;

private:
    void OnProgressChanged(const LevelTargetProgressChanged& e);
    void Refresh();

    int32_t _goal = 0, _progress = 0;
    Engine::Ref<TextWrapper> _text;
};

// Announces that the goal is reached, and may then ask the player to go on to the end.
class GoalReachedView final : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> Mark;  // the check mark on the goal's icon
    Engine::Ref<Engine::CanvasGroup> News;
    // A booster's title. `News` waits until it is gone. May be absent.
    Engine::Ref<Engine::CanvasGroup> Title;
    Engine::Ref<Engine::Object> Headline;
    Engine::Ref<Engine::Object> More;
    SoundId Sound{"Stamp"};

    static void Describe(Engine::Fields<GoalReachedView>& f);
    void Started() override;

private:
    void OnProgressChanged();
    void OnLevelFinished();
    Engine::Task Announce();
    Engine::Task Say(Engine::Ref<Engine::Object> words);

    Engine::TaskHandle _announcement;
    Engine::OwnedSequence _news;
    KitchenMotion _motion;
};

// Shows how many orders are left. Empty in levels with a clock.
class OrdersUI final : public Engine::Component {
public:
    void Created() override;

private:
    void OnOrdersChanged(const LevelOrdersAmountChanged& e);

    Engine::Ref<TextWrapper> _text;
    int32_t _left = std::numeric_limits<int32_t>::max();
};

// Shows the money earned in the level. Hidden in prestige levels, and if money is the goal.
class EarnedMoneyUI final : public Engine::Component {
public:
    void Started() override;

private:
    void Refresh();

    int32_t _money = 0;
    Engine::Ref<TextWrapper> _text;
};

}  // namespace Zadodir
