// Shows how the player's spare coins become experience for the blog. The first time, a character explains
// that.
#pragma once

#include "engine/core/Curve.h"
#include "engine/tween/Tween.h"
#include "game/ui/hud/HudInFront.h"
#include "game/ui/windows/BaseWindow.h"
#include "game/ui/windows/GoesBack.h"

namespace Engine {
class Canvas;
class Image;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;
class CurrencyUI;
class RewardItemView;
class SoftCurrencyRewardItemView;
class SoftToBlogXpIndicator;
class TextWrapper;

class BlogEndEpisodeWindow final : public BaseWindow, public GoesBack {
public:
    Engine::Ref<ButtonWrapper> SkipButton, CompleteButton;
    Engine::Ref<Zadodir::SoftToBlogXpIndicator> SoftToBlogXpIndicator;
    Engine::Ref<Zadodir::RewardItemView> RewardItemView;  // only a template, like `SoftCurrencyPrefab`
    Engine::Ref<SoftCurrencyRewardItemView> SoftCurrencyPrefab;
    Engine::Ref<Engine::Image> WhiteBack, Thumbnail;
    Engine::Ref<Engine::Canvas> ThumbnailCanvas;
    Engine::Curve ThumbnailEase = Engine::Curve::Line();
    Engine::Ref<Engine::Object> DialogBubbleRoot;
    Engine::Ref<TextWrapper> DialogBubbleText;

    using BaseWindow::Init;
    // With empty texts, the explanation is left out.
    void Init(const Engine::Callback<>& completeAction, int32_t spendSoft, int32_t addBlogXp,
              const std::string& step0Text, const std::string& step1Text);
    void GoBack() override;  // presses `SkipButton` if it is visible, else `CompleteButton`
    void DeInit() override;
    void UpdateUiState(bool isShown) override;

    static void Describe(Engine::Fields<BlogEndEpisodeWindow>& f);

private:
    void OnShown();
    void OnSkipButtonClick();
    void OnCompleteButtonClick();
    Engine::Ref<SoftCurrencyRewardItemView> CreateCustomItemSoftCurrency();
    Engine::Sequence CreateCompleteAnimation();
    void Leave();
    void ResetThumbnailTransform();

    Engine::Ref<CurrencyUI> _currencyUI;
    Engine::Ref<SoftCurrencyRewardItemView> _softCurrencyRewardItemView;
    Engine::OwnedSequence _sequence;
    bool _isSequencePause = false, _isShown = false;
    Engine::Vec3 _thumbnailInitPosition, _thumbnailInitScale{1, 1, 1};
    Engine::Callback<> _completeAction;
    std::string _step1Text;
    HudInFront _hudInFront;
};

}  // namespace Zadodir
