#include "game/meta/blog/windows/BlogProgressPanel.h"

#include "engine/core/Text.h"
#include "engine/tween/Targets.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/Image.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/blog/windows/BlogProgressRewardView.h"
#include "game/meta/blog/windows/BlogWindow.h"
#include "game/meta/rewards/windows/BaseRewardWindow.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/SliderWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ease;
using Engine::Ref;
using Engine::ScaleTo;
using Engine::Slider;
using Engine::TweenTo;

void BlogProgressPanel::Describe(Engine::Fields<BlogProgressPanel>& f) {
    f.Value("BlogLevel", &BlogProgressPanel::BlogLevelRoot).Required();
    PARTS(f, BlogLevelText, BlogXpText, ProgressSlider, NewCustomerImage);
    f.Value("GiftSample", &BlogProgressPanel::ProgressRewardViewFab).Required();
    f.Value("NewCustomer", &BlogProgressPanel::NewCustomerRoot).Required();
    f.Value("ComingSoon", &BlogProgressPanel::ComingSoonRoot).Required();
    f.Value("MainReward", &BlogProgressPanel::MainRewardButton).Required();
    f.Value("punch_strength", &BlogProgressPanel::PunchStrength);
    f.Value("punch_duration", &BlogProgressPanel::PunchDuration);
}

Ref<BlogProgressSubManager> BlogProgressPanel::Progress() {
    const Ref<BlogManager> blog = BlogManager::Instance();
    return blog ? blog->ProgressManager() : nullptr;
}

void BlogProgressPanel::Init(BlogWindow& blogWindow) {
    _blogWindow = &blogWindow;
    Owner().SetLocalScale({1, 1, 1});
    ProgressRewardViewFab->Hide();
    MainRewardButton->RemoveAllAndAddListener({this, &BlogProgressPanel::ShowVisitorPreview});
    UpdateBlogProgress();
    if (const auto progress = Progress())
        _subscriptions.When(progress->OnBlogProgressChanged, this, &BlogProgressPanel::UpdateBlogProgress);
    _subscriptions.When<Window_Disappear>(this, &BlogProgressPanel::OnWindowDisappear);
}

void BlogProgressPanel::DeInit() {
    const bool isHasty = _progressSequence.IsAlive();
    _progressSequence.Kill();
    DestroyRewardViews();
    _subscriptions.End();
    _blogWindow = nullptr;
    _newVisitorName.clear();
    // If the window is closed during the animation, the rewards are granted now. Otherwise the room would
    // open the window again.
    if (const auto progress = Progress(); progress && isHasty) progress->OnBlogProgressShown();
}

// ---- Changes -----------------------------------------------------------------------------------------

float BlogProgressPanel::GetProgressValue(BlogLevelId levelId) const {
    if (!Progress()) return 0;
    return Progress()->IsMaxProgress(levelId) ? BlogLevelId::MaxPercent : levelId.Percent();
}

void BlogProgressPanel::SetShownXp(float xp) {
    _shownXp = xp;
    const auto count = static_cast<int32_t>(std::nearbyint(xp));
    BlogXpText->SetupText(
        LocaleController::TranslateFormat(XpLocaleId, Engine::Format("{0}/{1}", count, _maxXp)));
}

void BlogProgressPanel::SetShownLevel(float level) {
    _shownLevel = level;
    BlogLevelText->SetupText(static_cast<int32_t>(std::nearbyint(level)));
}

// Shows the progress that the player saw last. If it has changed since, prepares the animation.
void BlogProgressPanel::UpdateBlogProgress() {
    const Ref<BlogProgressSubManager> progress = Progress();
    if (!progress) return;
    constexpr float Rounding = 0.05f;  // compensates for the rounding of percentages
    const BlogLevelId before = progress->PreviousLevelId(), now = progress->CurrentLevelId();
    const float restBefore = progress->PreviousRemainingBlogXp();
    float minXp = 0, maxXp = 0;
    const float xpBefore =
        std::trunc(progress->GetFullBlogXpCount(before, restBefore, minXp, maxXp) + Rounding);
    const float xp = std::trunc(progress->GetFullBlogXpCount(now, minXp, maxXp) + Rounding);
    _maxXp = static_cast<int32_t>(maxXp);

    ShowAt(before, xpBefore);
    const bool hasMoreBeyond = std::trunc(restBefore) != std::trunc(progress->RemainingBlogXp());
    if (before == now && !hasMoreBeyond) return progress->OnBlogProgressShown();
    CountUp(before, now, xp);
}

void BlogProgressPanel::ShowAt(BlogLevelId levelId, float xp) {
    _progressSequence.Kill();
    BlogLevelRoot->SetLocalScale({1, 1, 1});
    ProgressSlider->Slider()->SetRange(0, BlogLevelId::MaxPercent);
    ProgressSlider->Slider()->SetValue(GetProgressValue(levelId));
    SetShownLevel(static_cast<float>(LevelNumber(levelId)));
    SetShownXp(xp);
    CreateAndUpdateProgressRewardViews(levelId);
}

void BlogProgressPanel::CountUp(BlogLevelId from, BlogLevelId to, float xp) {
    const Ref<BlogProgressPanel> self = this;
    const auto count = [](const auto& object, auto get, auto set, float end) {
        return TweenTo(object, get, set, end, ProgressSequenceDuration).Ease(Ease::InOutSine);
    };
    _progressSequence = TweenHelper::CreateSequence(this).Append(
        count(self, &BlogProgressPanel::ShownXp, &BlogProgressPanel::SetShownXp, xp));
    if (from != to)
        _progressSequence.Join(
            count(ProgressSlider->Slider(), &Slider::Value, &Slider::SetValue, GetProgressValue(to)));
    if (LevelNumber(from) != LevelNumber(to))
        _progressSequence
            .Join(count(self, &BlogProgressPanel::ShownLevel, &BlogProgressPanel::SetShownLevel,
                        static_cast<float>(LevelNumber(to))))
            .Insert(0, ScaleTo(BlogLevelRoot, 1.2f, 0.3f))
            .Insert(0.3f, ScaleTo(BlogLevelRoot, 1, 0.4f));
    if (from != to) _progressSequence.Append(PlayRewardCompleteAnimations(to));
    _progressSequence.Call({this, &BlogProgressPanel::OnSeen});
    _progressSequence.Pause();
}

void BlogProgressPanel::OnSeen() {
    const Ref<BlogProgressSubManager> progress = Progress();
    if (!progress) return;
    progress->OnBlogProgressShown();
    CreateAndUpdateProgressRewardViews(progress->PreviousLevelId());
}

// The animation only runs while the window is shown and no other one covers it.
void BlogProgressPanel::Step() {
    if (!_blogWindow) return;
    const Ref<WindowController> window = _blogWindow->Controller();
    const bool isSeen = window->IsVisible() && WindowManager::Current().CurrentWindow() == window;
    TweenHelper::SetPaused(_progressSequence, !isSeen);
}

void BlogProgressPanel::Disabled() {
    _progressSequence.Pause();
}

// ---- Rewards on the bar ------------------------------------------------------------------------------

void BlogProgressPanel::CreateAndUpdateProgressRewardViews(BlogLevelId levelId) {
    const Ref<BlogProgressSubManager> progress = Progress();
    if (!progress) return;
    const BlogLevelId end(levelId.LevelIndex(), BlogLevelId::MaxPercent);
    const BlogProgressSubManager::RewardPoints ahead = progress->GetRewardsFromLevelRange(levelId, end);
    if (ahead.empty()) {
        DestroyRewardViews();
        return SetupCustomerView({});
    }
    for (const auto& point : ahead) {
        const auto standsForIt = [&](const Ref<BlogProgressRewardView>& view) {
            return view && view->BlogSubLevelInfo &&
                   view->BlogSubLevelInfo->LevelIndex == point->LevelIndex &&
                   view->BlogSubLevelInfo->Index == point->Index;
        };
        if (std::ranges::any_of(_progressRewardViews, standsForIt)) continue;
        BlogProgressRewardView& view = CreateInstance(*ProgressRewardViewFab, &ProgressSlider->Owner());
        view.Show();
        view.Init(point);
        _progressRewardViews.push_back(&view);
    }
    for (const Ref<BlogProgressRewardView>& view : _progressRewardViews) view->UpdateView(levelId);
    SetupCustomerView(ahead.back()->RewardInfos);
}

void BlogProgressPanel::DestroyRewardViews() {
    for (const Ref<BlogProgressRewardView>& view : std::exchange(_progressRewardViews, {})) {
        if (!view) continue;
        view->DeInit();
        view->Owner().Destroy();
    }
}

Engine::Sequence BlogProgressPanel::PlayRewardCompleteAnimations(BlogLevelId levelId) {
    Engine::Sequence all = TweenHelper::CreateSequence(this);
    bool hasAny = false;
    for (const Ref<BlogProgressRewardView>& view : _progressRewardViews) {
        if (!view->IsActive() ||
            BlogProgressSubManager::BlogLevelIdFromSubLevelInfo(*view->BlogSubLevelInfo) > levelId)
            continue;
        all.Insert(0, view->PlayCompleteAnimation());
        hasAny = true;
    }
    return hasAny ? all.Wait(0.5f) : all;
}

void BlogProgressPanel::OnWindowDisappear(const Window_Disappear& e) {
    const Ref<BlogProgressSubManager> progress = Progress();
    if (!progress || !_blogWindow || !e.WindowController || !e.WindowController->Get<BaseRewardWindow>())
        return;
    if (progress->CurrentLevelId() == progress->PreviousLevelId())
        CreateAndUpdateProgressRewardViews(progress->CurrentLevelId());
}

// ---- The guest at the end ----------------------------------------------------------------------------

void BlogProgressPanel::SetupCustomerView(const std::vector<RewardItemInfo>& rewards) {
    const auto visitor = std::ranges::find(rewards, RewardItemType::Visitor, &RewardItemInfo::Type);
    const std::string name = visitor == rewards.end() ? "" : visitor->Name;
    NewCustomerRoot->SetActive(!name.empty());
    ComingSoonRoot->SetActive(name.empty());
    if (std::exchange(_newVisitorName, name) == name) return;
    NewCustomerImage->SetEnabled(false);
    const Ref<CommonVisitorsManager> visitors = CommonVisitorsManager::Instance();
    if (!name.empty() && visitors) NewCustomerImage->ShowWhenLoaded(visitors->GetVisitorIcon(name));
}

void BlogProgressPanel::ShowVisitorPreview() {
    PlayTapAnimation();
    if (!_newVisitorName.empty()) CommonWindowsHelper::TryShowVisitorsPreviewWindow(_newVisitorName);
}

void BlogProgressPanel::PlayTapAnimation() {
    TweenHelper::ResetTween(_tapTween);
    _tapTween = PunchScale(&MainRewardButton->Owner(), {PunchStrength, PunchStrength}, PunchDuration,
                           {.Swings = 5, .Elasticity = 0.5f});
}

}  // namespace Zadodir
