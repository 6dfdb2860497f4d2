// What the views of events among the rewards have in common: a bar that fills when they have come out.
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
    Engine::Ref<Engine::Object> RootTransform;  // all that it shows
    Engine::Ref<SliderWrapper> ProgressBar;

    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;

    static void Describe(Engine::Fields<EventProgressRewardView>& f);

    void Destroyed() override;

protected:
    static float Share(int32_t value, int32_t of) {
        return of > 0 ? static_cast<float>(value) / static_cast<float>(of) : 0;
    }
    void SetBar(float value);
    // A fifth of the bar in a second, but never longer than this. Answers it, for what follows.
    Engine::Sequence FillBar(float value, float atMost);
    void WhenShown(Engine::Callback<> action);  // when it has come out

    Engine::Sequence PrepareFlight(float startDelay);
    void ShrinkAway(const Engine::Sequence& flight);
    // From where the picture is to an icon in the HUD, as this view's settings say.
    Engine::Sequence FlyTo(const Engine::Ref<Engine::Object>& picture, const BaseUI& hud,
                           const Engine::Object& icon, const FlyingRewardBehaviour& settings);

private:
    Engine::Sequence _showProgressSeq;
};

// Steps on the way to a reward, with a mark when it is reached.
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
