// How far the goal of the level is: a number, and a bar that fills up.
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

// Celebrates that the goal is reached. The level goes on, so it also says what is still to be had.
class GoalReachedView final : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> Mark;  // stays on the counter
    Engine::Ref<Engine::CanvasGroup> News;
    Engine::Ref<Engine::CanvasGroup> Title;  // of a booster, in the same place; may be absent
    Engine::Ref<Engine::Object> Headline;    // of the news, which come one after the other
    Engine::Ref<Engine::Object> More;        // there is still something to earn
    SoundId Sound{"Stamp"};

    static void Describe(Engine::Fields<GoalReachedView>& f);
    void Started() override;

private:
    void OnProgressChanged();
    void OnLevelFinished();
    Engine::Task Announce();
    Engine::Task Say(Engine::Ref<Engine::Object> words);

    Engine::TaskHandle _announcement;
    Engine::Sequence _news;
    KitchenMotion _motion;
};

// How many orders are still to come.
class OrdersUI final : public Engine::Component {
public:
    void Created() override;

private:
    void OnOrdersChanged(const LevelOrdersAmountChanged& e);

    Engine::Ref<TextWrapper> _text;
    int32_t _left = std::numeric_limits<int32_t>::max();
};

// What was earned in the level so far. Where money is the goal, the goal says it already, and prestige levels pay none.
class EarnedMoneyUI final : public Engine::Component {
public:
    void Started() override;

private:
    void Refresh();

    int32_t _money = 0;
    Engine::Ref<TextWrapper> _text;
};

}  // namespace Zadodir
