// Shows the progress towards the level's goal, as a number and a bar.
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

// Celebrates the reached goal, and says that the level goes on and there is more to earn.
class GoalReachedView final : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> Mark;  // the mark that stays on the goal's counter
    Engine::Ref<Engine::CanvasGroup> News;
    // A booster's title, which is shown at the same place; may be absent.
    Engine::Ref<Engine::CanvasGroup> Title;
    Engine::Ref<Engine::Object> Headline;
    Engine::Ref<Engine::Object> More;  // says that there is more to earn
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

// Shows the number of remaining orders.
class OrdersUI final : public Engine::Component {
public:
    void Created() override;

private:
    void OnOrdersChanged(const LevelOrdersAmountChanged& e);

    Engine::Ref<TextWrapper> _text;
    int32_t _left = std::numeric_limits<int32_t>::max();
};

// Shows the money earned in the level. Hidden in prestige levels, which don't pay, and if money is the goal, as GoalUI
// shows it then.
class EarnedMoneyUI final : public Engine::Component {
public:
    void Started() override;

private:
    void Refresh();

    int32_t _money = 0;
    Engine::Ref<TextWrapper> _text;
};

}  // namespace Zadodir
