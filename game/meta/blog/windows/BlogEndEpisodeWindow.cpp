#include "game/meta/blog/windows/BlogEndEpisodeWindow.h"

#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/meta/blog/windows/SoftToBlogXpIndicator.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/SoftCurrencyRewardItemView.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::FadeTo;
using Engine::Ref;
using Engine::Sequence;
using Tarvik::Log;

void BlogEndEpisodeWindow::Describe(Engine::Fields<BlogEndEpisodeWindow>& f) {
    PARTS(f, SkipButton, CompleteButton, WhiteBack, Thumbnail, ThumbnailCanvas);
    f.Value("Indicator", &BlogEndEpisodeWindow::SoftToBlogXpIndicator).Required();
    f.Value("ItemView", &BlogEndEpisodeWindow::RewardItemView).Required();
    f.Value("CoinsSample", &BlogEndEpisodeWindow::SoftCurrencyPrefab).Required();
    f.Value("thumbnail_ease", &BlogEndEpisodeWindow::ThumbnailEase);
    f.Value("Bubble", &BlogEndEpisodeWindow::DialogBubbleRoot).Required();
    f.Value("BubbleText", &BlogEndEpisodeWindow::DialogBubbleText).Required();
}

static void SetOrder(Engine::Canvas& canvas, int order) {
    Engine::Sorting sorting = canvas.GetSorting();
    sorting.Order = order;
    canvas.SetSorting(sorting);
}

void BlogEndEpisodeWindow::Init(const Engine::Callback<>& completeAction, int32_t spendSoft,
                                int32_t addBlogXp, const std::string& step0Text,
                                const std::string& step1Text) {
    _completeAction = completeAction;
    SoftToBlogXpIndicator->Init(spendSoft, addBlogXp);
    SkipButton->RemoveAllAndAddListener({this, &BlogEndEpisodeWindow::OnSkipButtonClick});
    SkipButton->Hide();
    SoftToBlogXpIndicator->BlogXpCountText->SetupEndAnimationCallback({this, [this] { SkipButton->Hide(); }});
    CompleteButton->RemoveAllAndAddListener({this, &BlogEndEpisodeWindow::OnCompleteButtonClick});
    _thumbnailInitPosition = Thumbnail->Owner().LocalPosition();
    _thumbnailInitScale = Thumbnail->Owner().LocalScale();
    SetOrder(*ThumbnailCanvas, 1);
    WhiteBack->SetAlpha(0);
    DialogBubbleRoot->SetActive(!step0Text.empty());
    DialogBubbleText->SetupText(step0Text);
    _step1Text = step1Text;
    _isShown = false;
    Controller()->Shown().Then([self = Ref<BlogEndEpisodeWindow>(this)] {
        if (self) self->OnShown();
    });
}

void BlogEndEpisodeWindow::DeInit() {
    _hudInFront.Lower();
    if (_currencyUI) {
        _currencyUI->EndCounterAnimation();
        _currencyUI->SetInteractable(true);
    }
    _currencyUI = nullptr;
    if (_softCurrencyRewardItemView) _softCurrencyRewardItemView->Owner().Destroy();
    TweenHelper::ResetSequence(_sequence);
    for (const auto& button : {SkipButton, CompleteButton}) button->RemoveAllListeners();
    ResetThumbnailTransform();
    SoftToBlogXpIndicator->BlogXpCountText->SetupEndAnimationCallback({});
    _isShown = false;
}

// While the window is shown, the HUD is hidden except for the counter of the coins. The counter starts at the
// amount from before the coins were spent.
void BlogEndEpisodeWindow::UpdateUiState(bool isShown) {
    const Ref<UiManager> hud = UiManager::Instance();
    if (!isShown || !hud) return BaseWindow::UpdateUiState(isShown);
    const auto isCoins = [](const CurrencyUI& ui) { return ui.CurrencyType == CurrencyType::Soft; };
    const std::vector<Ref<CurrencyUI>> wallets = hud->GetUi<CurrencyUI>(isCoins);
    _currencyUI = wallets.empty() ? nullptr : wallets.front();
    for (const Ref<BaseUI>& ui : hud->GetAllUi())
        if (ui != _currencyUI) ui->Hide(false);
    if (!_currencyUI) return;
    if (!_isShown) _currencyUI->SetupCounterAnimation(-SoftToBlogXpIndicator->SpendSoft());
    _currencyUI->Show(false);
    _currencyUI->SetInteractable(false);
    _hudInFront.Raise(_currencyUI->Owner(), Owner());
}

// ---- The coins fly -----------------------------------------------------------------------------------

Ref<SoftCurrencyRewardItemView> BlogEndEpisodeWindow::CreateCustomItemSoftCurrency() {
    SoftCurrencyRewardItemView& coins = CreateInstance(*SoftCurrencyPrefab, &Owner());
    coins.DoubleCoinsByDefault = true;
    // All coins start at one point instead of forming a pile.
    for (const auto* list : {&coins.Coins, &coins.DoubleCoins})
        for (const Ref<SoftCurrency_CoinView>& coin : *list) {
            coin->Owner().SetLocalPosition({});
            coin->RememberPlace();
        }
    const auto money = RewardsController::ConvertRewardInfoToRewardItem(
        {.Name = Engine::EnumName(CurrencyType::Soft), .Type = RewardItemType::Currency, .Value = 0});
    coins.SetupPrefab(RewardItemView);
    coins.Init(money);
    return &coins;
}

void BlogEndEpisodeWindow::OnShown() {
    _softCurrencyRewardItemView = CreateCustomItemSoftCurrency();
    if (!_softCurrencyRewardItemView)
        return Log::TraceError(GameLogTag::Window,
                               "BlogEndEpisodeWindow.OnShown: _softCurrencyRewardItemView is null");
    if (!_currencyUI)
        return Log::TraceError(GameLogTag::Window, "BlogEndEpisodeWindow.OnShown: _currencyUI is null");
    Engine::Object& coins = _softCurrencyRewardItemView->Owner();
    coins.SetPosition(
        Engine::Canvas::PlaceOver(_currencyUI->RewardTargetPosition(), _currencyUI->Owner(), coins));
    SkipButton->Hide();
    coins.SetActive(false);

    const bool isTutorial = !_step1Text.empty();
    const auto explain = [this, isTutorial] {
        DialogBubbleRoot->SetActive(isTutorial);
        DialogBubbleText->SetupText(_step1Text);
    };
    const float start = isTutorial ? 0 : 1;
    TweenHelper::ReplaceSequence(this, _sequence)
        .Call({this, [this] { SkipButton->Show(); }})
        .Wait(start)
        .Call({this, [this] { _softCurrencyRewardItemView->Show(); }})
        .Append(_softCurrencyRewardItemView->GetFlyingAnimation(SoftToBlogXpIndicator, 0, true))
        .CallAt(start + 0.5f, {_currencyUI.Get(), &CurrencyUI::StartAnimation})
        .Call({this, explain});
    _isSequencePause = isTutorial;
    if (isTutorial) _sequence.Pause();
    _isShown = true;
}

void BlogEndEpisodeWindow::OnSkipButtonClick() {
    _sequence.Complete(Engine::Callbacks::Run);
    if (_currencyUI) _currencyUI->CountText()->ForceCompleteAnimation();
    SoftToBlogXpIndicator->ForceCompleteAnimations();
    SkipButton->Hide();
}

void BlogEndEpisodeWindow::GoBack() {
    SkipButton->Owner().IsActive() ? OnSkipButtonClick() : OnCompleteButtonClick();
}

// ---- Leaving for the blog ----------------------------------------------------------------------------

void BlogEndEpisodeWindow::OnCompleteButtonClick() {
    if (_isShown && _isSequencePause) {
        _isSequencePause = false;
        return _sequence.Play();
    }
    if (!_isShown || _sequence.IsPlaying() || SoftToBlogXpIndicator->IsPlaying()) return;
    _sequence = CreateCompleteAnimation().Call(_completeAction).Call({this, &BlogEndEpisodeWindow::Leave});
}

Sequence BlogEndEpisodeWindow::CreateCompleteAnimation() {
    const Ref<Engine::Object> picture = &Thumbnail->Owner();
    if (const Ref<Engine::Canvas> front = WhiteBack->Get<Engine::Canvas>())
        SetOrder(*ThumbnailCanvas, front->GetSorting().Order - 1);
    return TweenHelper::ReplaceSequence(this, _sequence)
        .Append(MoveTo(picture, Owner().Position(), 1.6f).Ease(Engine::Ease::InSine))
        .Join(ScaleTo(picture, picture->LocalScale().Y * 4.4f, 1.6f).Ease(ThumbnailEase))
        .Insert(0.5f, FadeTo(WhiteBack, 1, 1));
}

void BlogEndEpisodeWindow::Leave() {
    ResetThumbnailTransform();
    Controller()->Hide();
}

void BlogEndEpisodeWindow::ResetThumbnailTransform() {
    Thumbnail->Owner().SetLocalPosition(_thumbnailInitPosition);
    Thumbnail->Owner().SetLocalScale(_thumbnailInitScale);
}

}  // namespace Zadodir
