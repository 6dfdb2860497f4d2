#include "game/meta/blog/windows/BlogProgressRewardView.h"

#include "engine/input/Input.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

using Engine::FadeTo;
using Engine::Sequence;

void BlogProgressRewardView::Describe(Engine::Fields<BlogProgressRewardView>& f) {
    PARTS(f, CanvasGroup, Image, Button);
    f.List("sprites", &BlogProgressRewardView::Sprites);
    f.Value("Hint", &BlogProgressRewardView::RewardHint).Required();
    f.Value("punch_strength", &BlogProgressRewardView::PunchStrength);
    f.Value("punch_duration", &BlogProgressRewardView::PunchDuration);
}

void BlogProgressRewardView::Init(std::shared_ptr<const Zadodir::BlogSubLevelInfo> subLevelInfo) {
    BlogSubLevelInfo = std::move(subLevelInfo);
    SetupSprite();
    SetupRewardHint();
    Button->RemoveAllAndAddListener({this, &BlogProgressRewardView::OnClick});
}

void BlogProgressRewardView::DeInit() {
    BlogSubLevelInfo = nullptr;
    Hide();
    _sequence.Kill();
    Button->RemoveAllListeners();
}

void BlogProgressRewardView::SetupSprite() {
    const size_t look = BlogSubLevelInfo->Index == 0 ? 0 : BlogSubLevelInfo->IsLast ? 2 : 1;
    if (look < Sprites.size()) Image->SetSprite(Sprites[look]);
}

// Leaves out a guest among the last rewards of a blog level: `BlogProgressPanel` shows him.
void BlogProgressRewardView::SetupRewardHint() {
    RewardsController::Items rewards =
        GameState::Instance().Get<RewardsController>().ConvertRewardInfosToRewardItems(
            BlogSubLevelInfo->RewardInfos, "blog");
    if (BlogSubLevelInfo->IsLast)
        std::erase_if(rewards,
                      [](const auto& reward) { return reward->ItemInfo().Type == RewardItemType::Visitor; });
    RewardHint->Init(rewards);
    RewardHint->Hide(true);
}

void BlogProgressRewardView::UpdateView(BlogLevelId curBlogLevelId) {
    if (!BlogSubLevelInfo) return Hide();
    const BlogLevelId place = BlogProgressSubManager::BlogLevelIdFromSubLevelInfo(*BlogSubLevelInfo);
    const bool isAhead =
        curBlogLevelId < place && curBlogLevelId.LevelIndex() == BlogSubLevelInfo->LevelIndex;
    SetActive(isAhead);
    if (!isAhead) return;
    Engine::Anchors anchors = Owner().GetAnchors();
    anchors.Min.X = anchors.Max.X = BlogSubLevelInfo->Percent / BlogLevelId::MaxPercent;
    anchors.Position.X = 0;
    Owner().SetAnchors(anchors);
    Owner().SetLocalScale({1, 1, 1});
    CanvasGroup->SetAlpha(1);
}

// ---- Taps --------------------------------------------------------------------------------------------

// A touch that closes the hint must not open it again.
void BlogProgressRewardView::Step() {
    if (Engine::Input::Current().IsPointerPressed()) _wasHintShown = RewardHint->HintView->IsShown();
}

void BlogProgressRewardView::OnClick() {
    PlayTapAnimation();
    if (_wasHintShown || RewardHint->Rewards().empty()) return;
    Owner().SetSiblingIndex(SIZE_MAX);  // in front of the other rewards
    RewardHint->Show();
}

void BlogProgressRewardView::PlayTapAnimation() {
    if (_sequence.IsPlaying()) return;
    TweenHelper::ResetTween(_tapTween);
    _tapTween = PunchScale(&Owner(), {PunchStrength, PunchStrength}, PunchDuration,
                           {.Swings = 5, .Elasticity = 0.5f});
}

Sequence BlogProgressRewardView::PlayCompleteAnimation() {
    if (_sequence.IsPlaying()) return _sequence;
    TweenHelper::ResetTween(_tapTween);
    TweenHelper::ReplaceSequence(this, _sequence)
        .Append(ShakeScale(&Owner(), {0.5f, 0.5f}, 0.25f, {.Jolts = 5}))
        .Append(FadeTo(CanvasGroup, 0, 0.25f))
        .Call({this, [this] { Hide(); }});
    return _sequence;
}

}  // namespace Zadodir
