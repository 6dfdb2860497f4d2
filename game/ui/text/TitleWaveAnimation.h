// Animates a title letter by letter, on each line from the middle to both ends.
#pragma once

#include "engine/core/Curve.h"
#include "engine/text/TextAnimator.h"
#include "engine/tween/Tween.h"
#include "game/ui/widgets/AnimationFrames.h"

namespace Zadodir {

class TitleWaveAnimation : public Engine::Component {
public:
    Engine::Ref<Engine::Text> Text;
    // Each letter goes through these three lists of animations at the same time.
    std::vector<FloatAnimationFrames> FadeAnimations;
    std::vector<Vector3AnimationFrames> OffsetAnimations;
    std::vector<FloatAnimationFrames> ScaleAnimations;
    int32_t FramesBetweenCharReaction = 2;  // delay between one letter and the next
    Engine::Curve Ease;
    float Fps = 30;
    // A letter's look before its animation.
    float DefaultAlpha = 0;
    Engine::Vec3 DefaultOffset;
    Engine::Vec3 DefaultScale{1, 1, 1};

    void Init();    // remembers the title's position
    void DeInit();  // restores the title's position, and the look of its letters

    Engine::Sequence SetupDefault(Engine::Ref<Engine::Component> owner);
    Engine::Sequence CreateAnimation(Engine::Ref<Engine::Component> owner);
    void ResetView();

    Engine::Ref<Engine::TextAnimator> LetterAnimator();

    static void Describe(Engine::Fields<TitleWaveAnimation>& f);

    void Destroyed() override { DeInit(); }

private:
    std::vector<std::vector<int>> GetLines() const;  // the visible letters of each line
    template <class Frames, class Move>
    Engine::Sequence CreatePart(std::vector<Frames>& animations, const Move& move);

    Engine::Owned<Engine::TextAnimator> _letterAnimator;
    std::optional<Engine::Vec3> _startTextPos;
};

}  // namespace Zadodir
