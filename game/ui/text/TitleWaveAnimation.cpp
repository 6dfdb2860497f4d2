/*
 * Builds the sequences that give a title's letters their first look and then animate them in
 * waves. SetupDefault sets the look from which the animation starts, and CreateAnimation adds only
 * the end values, so the first belongs before the second. Both work through one TextAnimator,
 * which is made on first use and released by DeInit. Init has to run before DeInit if the title's
 * position is to be restored.
 */
#include "game/ui/text/TitleWaveAnimation.h"

#include "engine/tween/LetterTargets.h"
#include "game/core/basics/TweenHelper.h"

namespace Zadodir {

using namespace Engine;

void TitleWaveAnimation::Describe(Fields<TitleWaveAnimation>& f) {
    PARTS(f, Text);
    f.List("fade_animations", &TitleWaveAnimation::FadeAnimations);
    f.List("offset_animations", &TitleWaveAnimation::OffsetAnimations);
    f.List("scale_animations", &TitleWaveAnimation::ScaleAnimations);
    f.Value("frames_between_char_reaction", &TitleWaveAnimation::FramesBetweenCharReaction);
    f.Value("ease", &TitleWaveAnimation::Ease);
    f.Value("fps", &TitleWaveAnimation::Fps);
    f.Value("default_alpha", &TitleWaveAnimation::DefaultAlpha);
    f.Value("default_offset", &TitleWaveAnimation::DefaultOffset);
    f.Value("default_scale", &TitleWaveAnimation::DefaultScale);
}

void TitleWaveAnimation::Init() {
    _startTextPos = Text->Owner().LocalPosition();
}

void TitleWaveAnimation::DeInit() {
    // Without an earlier Init there is no stored position, and the title stays where it is.
    if (Text && _startTextPos) Text->Owner().SetLocalPosition(*_startTextPos);
    if (_letterAnimator) _letterAnimator->Refresh();
    _letterAnimator = nullptr;
}

void TitleWaveAnimation::ResetView() {
    // This releases the letter animator, so SetupDefault works with a new one.
    DeInit();
    SetupDefault(this);
}

Ref<TextAnimator> TitleWaveAnimation::LetterAnimator() {
    if (!_letterAnimator) _letterAnimator = MakeOwned<TextAnimator>(Text);
    return _letterAnimator.get();
}

std::vector<std::vector<int>> TitleWaveAnimation::GetLines() const {
    // One entry for each line, even for a line without visible letters, so that a letter's Line
    // can serve as the index.
    std::vector<std::vector<int>> lines(Text->Lines().size());
    for (const TextCharacter& letter : Text->Characters())
        if (letter.IsVisible) lines[letter.Line].push_back(letter.Index);
    return lines;
}

Sequence TitleWaveAnimation::SetupDefault(Ref<Component> owner) {
    // All tweens last 0 seconds and are joined, so the letters take this look without a
    // transition.
    Sequence look = TweenHelper::CreateSequence(owner);
    for (const std::vector<int>& line : GetLines())
        for (int letter : line)
            look.Join(FadeLetterTo(LetterAnimator(), letter, DefaultAlpha, 0))
                .Join(MoveLetterTo(LetterAnimator(), letter, DefaultOffset.XY(), 0))
                .Join(ScaleLetterTo(LetterAnimator(), letter, DefaultScale.X, 0));
    return look;
}

// How many letters away `letter` is from the middle of its line. A line with an even count has two middle letters.
static int StepsFromMiddle(int letter, int count) {
    // Five letters have the middle 2 and give 2, 1, 0, 1, 2 steps; four letters give 1, 0, 0, 1.
    const int middle = count / 2;
    if (letter >= middle) return letter - middle;
    return count % 2 == 0 ? middle - 1 - letter : middle - letter;
}

template <class Frames, class Move>
Sequence TitleWaveAnimation::CreatePart(std::vector<Frames>& animations, const Move& move) {
    // With the defaults, 2 frames at 30 fps, each step from the middle adds about 0.067 seconds.
    // If Fps is not positive, the step is 0 and the division is avoided.
    const float step = Fps > 0 ? static_cast<float>(FramesBetweenCharReaction) / Fps : 0;
    Sequence part = Sequence::New();
    for (Frames& frames : animations) {
        // Has to come before StartDelay and Duration are read, since both turn frames into seconds
        // with this rate.
        frames.SetFps(Fps);
        // The place in the line sets the delay, while the stored index picks the letter. At 30
        // fps, with a start frame of 15 and 2 frames between letters, a letter two steps from the
        // middle starts at 0.5 + 2 * 0.067, about 0.63 seconds.
        for (const std::vector<int>& line : GetLines())
            for (int i = 0, count = static_cast<int>(line.size()); i < count; ++i)
                part.Insert(frames.StartDelay() + step * static_cast<float>(StepsFromMiddle(i, count)),
                            move(line[i], frames));
    }
    return part;
}

Sequence TitleWaveAnimation::CreateAnimation(Ref<Component> owner) {
    Ref<TextAnimator> letters = LetterAnimator();
    const auto fade = [&](int letter, const FloatAnimationFrames& to) {
        return FadeLetterTo(letters, letter, to.EndValue, to.Duration());
    };
    // Letters move in the plane of the text only; the Z of the end value is not used.
    const auto offset = [&](int letter, const Vector3AnimationFrames& to) {
        return MoveLetterTo(letters, letter, to.EndValue.XY(), to.Duration());
    };
    const auto scale = [&](int letter, const FloatAnimationFrames& to) {
        return ScaleLetterTo(letters, letter, to.EndValue, to.Duration());
    };
    // The three parts are joined, so their delays count from the same moment.
    return TweenHelper::CreateSequence(owner)
        .Join(CreatePart(FadeAnimations, fade))
        .Join(CreatePart(OffsetAnimations, offset))
        .Join(CreatePart(ScaleAnimations, scale))
        .Ease(Ease);
}

}  // namespace Zadodir
