// The title of WinWindow: its letters appear in a wave, in front of a ribbon for each line.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"
#include "game/core/locale/TextId.h"

namespace Engine {
class CanvasGroup;
class Image;
class Text;
}  // namespace Engine

namespace Zadodir {

class TitleWaveAnimation;

class WinWindowTitleText final : public Engine::Component {
public:
    Engine::Ref<Engine::Text> Text;
    Engine::Ref<TitleWaveAnimation> WaveAnimation;

    void Init(std::string_view text);
    void DeInit();

    static void Describe(Engine::Fields<WinWindowTitleText>& f);
};

class WinWindowTitleView final : public Engine::Component {
public:
    static constexpr const char* TitleTextFormat = "<size=190>{0}</size>\n{1}";

    TextId TitleLocale{"Windows.WinWindow.Title"};
    Engine::Ref<Engine::CanvasGroup> TitleFadeGroup;
    Engine::Ref<Engine::Object> MoveTarget;  // TitleUnderlineText moves to this place
    Engine::Ref<WinWindowTitleText> TitleText, TitleUnderlineText;
    Engine::Ref<Engine::Object> BacksHolder;
    Engine::Ref<Engine::Image> BackTemplate;
    // Distances from a line of the title to the edges of its ribbon, if the line's height is ReferenceWidth.
    float TopPadding = 0, BottomPadding = 0, LeftPadding = 0, RightPadding = 0;
    float ReferenceWidth = 165;
    float AnimDuration = 0.7f;

    void Init(const Engine::Callback<>& showRewardsAction);
    void PlayShowAnimation();
    void SetSpeed(float speed) { _titleSequence.SetTimeScale(speed); }
    void DeInit();

    static void Describe(Engine::Fields<WinWindowTitleView>& f);

private:
    void ShowBacks();

    Engine::Callback<> _showRewardsAction;
    Engine::OwnedSequence _titleSequence, _backsSequence;
    // The ribbons behind the title's lines; BackTemplate is the first.
    std::vector<Engine::Ref<Engine::Image>> _lineBacks;
    std::optional<Engine::Vec3> _underlinePlace;
};

}  // namespace Zadodir
