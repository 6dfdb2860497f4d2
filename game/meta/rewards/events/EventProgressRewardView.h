// Base of the views that show an event's progress beside the rewards.
#pragma once

#include <optional>

#include "game/meta/rewards/views/CustomRewardItemView.h"

namespace Zadodir {

class BaseUI;
class SliderWrapper;
class TextWrapper;
class UiSkeletonWrapper;

class EventProgressRewardView : public EventRewardItemView {
public:
    Engine::Ref<Engine::Object> RootTransform;
    Engine::Ref<SliderWrapper> ProgressBar;

    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;

    static void Describe(Engine::Fields<EventProgressRewardView>& f);

protected:
    static float Share(int32_t value, int32_t of) {
        return of > 0 ? static_cast<float>(value) / static_cast<float>(of) : 0;
    }
    void SetBar(float value);
    // Fills the bar to `value`. The movement takes a second for each fifth of the bar, but at most `atMost`
    // seconds.
    Engine::Sequence FillBar(float value, float atMost);
    void WhenShown(Engine::Callback<> action);

    Engine::Sequence PrepareFlight(float startDelay);
    void ShrinkAway(const Engine::Sequence& flight);
    Engine::Sequence FlyTo(const Engine::Ref<Engine::Object>& picture, const BaseUI& hud,
                           const Engine::Object& icon, const FlyingRewardBehaviour& settings);

private:
    Engine::OwnedSequence _showProgressSeq;
};

// Shows progress as a bar with a text such as "2/5", or with a checkmark when it is complete.
class EventStepsRewardView : public EventProgressRewardView {
public:
    Engine::Ref<Engine::Image> RewardImage;
    Engine::Ref<TextWrapper> StepProgressText;
    Engine::Ref<UiSkeletonWrapper> Checkmark;

    static void Describe(Engine::Fields<EventStepsRewardView>& f);

protected:
    void ShowSteps(int32_t before, int32_t progress, int32_t needed);
};

}  // namespace Zadodir
