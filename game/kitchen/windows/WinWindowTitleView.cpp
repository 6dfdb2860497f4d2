/*
 * Builds the title as two texts with the same string, plays a letter wave on both, then widens a
 * ribbon behind each line. Init must come first: it sets the texts, hides the group and the
 * ribbons, and stores the callback. PlayShowAnimation then runs one sequence, whose last step
 * calls ShowBacks and that callback. DeInit resets both sequences but keeps the ribbons and the
 * remembered place for the next Init.
 */
#include "game/kitchen/windows/WinWindowTitleView.h"

#include "engine/core/Text.h"
#include "engine/text/Text.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/ui/text/TitleWaveAnimation.h"

namespace Zadodir {

using Engine::Ref;

// ---- WinWindowTitleText

void WinWindowTitleText::Describe(Engine::Fields<WinWindowTitleText>& f) {
    PARTS(f, Text, WaveAnimation);
}

void WinWindowTitleText::Init(std::string_view text) {
    Text->SetText(text);
    WaveAnimation->Init();
}

void WinWindowTitleText::DeInit() {
    WaveAnimation->DeInit();
}

// ---- WinWindowTitleView

void WinWindowTitleView::Describe(Engine::Fields<WinWindowTitleView>& f) {
    f.Value("title_locale", &WinWindowTitleView::TitleLocale);
    PARTS(f, TitleFadeGroup, MoveTarget, TitleText, TitleUnderlineText, BacksHolder, BackTemplate);
    f.Value("top_padding", &WinWindowTitleView::TopPadding);
    f.Value("bottom_padding", &WinWindowTitleView::BottomPadding);
    f.Value("left_padding", &WinWindowTitleView::LeftPadding);
    f.Value("right_padding", &WinWindowTitleView::RightPadding);
    f.Value("reference_width", &WinWindowTitleView::ReferenceWidth);
    f.Value("anim_duration", &WinWindowTitleView::AnimDuration);
}

void WinWindowTitleView::Init(const Engine::Callback<>& showRewardsAction) {
    if (_lineBacks.empty()) _lineBacks.push_back(BackTemplate);
    _showRewardsAction = showRewardsAction;
    TitleFadeGroup->SetAlpha(0);
    for (const Ref<Engine::Image>& back : _lineBacks) back->SetEnabled(false);

    // Only a title of exactly two words is split over two lines, the first one enlarged; any other
    // title stays as translated. The words are views into `title`, so they must not be read after
    // it is assigned.
    std::string title = Engine::ToUpper(LocaleController::Translate(TitleLocale.Value()));
    const std::vector<std::string_view> words = Engine::Split(title, ' ');
    if (words.size() == 2) title = Engine::Format(TitleTextFormat, words[0], words[1]);
    // PlayShowAnimation moves this text to MoveTarget. The first Init therefore remembers where it
    // began, and each later Init puts it back there.
    if (!_underlinePlace) _underlinePlace = TitleUnderlineText->Owner().LocalPosition();
    TitleUnderlineText->Owner().SetLocalPosition(*_underlinePlace);
    TitleText->Init(title);
    TitleUnderlineText->Init(title);
}

void WinWindowTitleView::PlayShowAnimation() {
    TweenHelper::ReplaceSequence(this, _titleSequence);
    TitleWaveAnimation& wave = *TitleText->WaveAnimation;
    TitleWaveAnimation& underline = *TitleUnderlineText->WaveAnimation;
    // The group stays at alpha 0 until both default setups have run, so the letters don't show
    // before the wave is ready to start.
    _titleSequence.Append(wave.SetupDefault(this))
        .Join(underline.SetupDefault(this))
        .Call({this, [this] { TitleFadeGroup->SetAlpha(1); }})
        .Wait(0.2f)
        .Append(wave.CreateAnimation(this))
        .Join(underline.CreateAnimation(this))
        .Join(Engine::MoveLocalTo(&TitleUnderlineText->Owner(), MoveTarget->LocalPosition(), 0.5f))
        .Call({this,
               [this] {
                   ShowBacks();
                   _showRewardsAction();
               }})
        .Ease(wave.Ease);
}

void WinWindowTitleView::ShowBacks() {
    Engine::Text& text = *TitleText->Text;
    const std::vector<Engine::TextLine> lines = text.Lines();
    TweenHelper::ReplaceSequence(this, _backsSequence);
    for (size_t i = 0; i < lines.size(); ++i) {
        // `i` grows by one, so at most one copy is missing per pass. Copies from earlier shows are
        // reused, and those beyond the current lines stay disabled since Init.
        if (i == _lineBacks.size())
            _lineBacks.push_back(BackTemplate->Owner().Copy(BacksHolder)->Get<Engine::Image>());
        const Engine::TextLine& line = lines[i];
        const float k = ((line.Top - line.Bottom) / ReferenceWidth + 1) * 0.5f;
        const float top = line.Top + TopPadding * k, bottom = line.Bottom - BottomPadding * k;
        const float left = line.Left - LeftPadding * k, right = line.Right + RightPadding * k;
        Engine::Object& back = _lineBacks[i]->Owner();
        back.SetPosition(text.Owner().PointToWorld({(left + right) / 2, (top + bottom) / 2, 0}));
        // Starts at zero width and full height, so that the tween only widens the ribbon. Each
        // tween is inserted at 0, which makes all lines grow together.
        back.SetSize({0, top - bottom});
        _lineBacks[i]->SetEnabled(true);
        _backsSequence.Insert(
            0,
            Engine::SizeTo(&back, {right - left, top - bottom}, AnimDuration).Ease(Engine::Ease::OutCubic));
    }
}

void WinWindowTitleView::DeInit() {
    TweenHelper::ResetSequence(_titleSequence);
    TweenHelper::ResetSequence(_backsSequence);
    TitleText->DeInit();
    TitleUnderlineText->DeInit();
}

}  // namespace Zadodir
