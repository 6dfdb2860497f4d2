// The animation with which a reward's view appears.
#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Curve.h"
#include "engine/object/Component.h"
#include "engine/tween/Tween.h"
#include "game/ui/widgets/AnimationFrames.h"

namespace Engine {
class CanvasGroup;
}

namespace Zadodir {

class ShowRewardAnimation final : public Engine::Component {
public:
    Engine::Ref<Engine::CanvasGroup> AlphaItem;  // the parts that fade in; may be absent
    Engine::Ref<Engine::Object> RewardImageTransform;
    // Each key brings its own start delay, so keys may overlap or leave gaps, and their order in
    // the list doesn't set their time.
    std::vector<FloatAnimationFrames> FadeAnimations, RewardImageScaleAnimations;
    Engine::Curve Ease = Engine::Curve::Line();
    float Fps = 30;

    Engine::Sequence CreateAnimation(Engine::Ref<Engine::Component> owner);
    void Hide();
    void ShowAtOnce();
    // `CreateAnimation` copies the action into the sequence it builds, so set it before that call.
    // A later action only reaches sequences that are built afterwards.
    void SetOnCompleteAction(Engine::Callback<> action) { _onCompleteAction = std::move(action); }

    static void Describe(Engine::Fields<ShowRewardAnimation>& f);

private:
    Engine::Callback<> _onCompleteAction;
};

}  // namespace Zadodir
