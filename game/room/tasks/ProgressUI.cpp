#include "game/room/tasks/ProgressUI.h"

#include "engine/object/Object.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/meta/episodes/EpisodeCardView.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/room/RoomLevelManager.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;

void PlaceOnBar(Engine::Object& icon, float share) {
    Engine::Anchors anchors = icon.GetAnchors();
    anchors.Min.X = anchors.Max.X = share;
    anchors.Position.X = 0;
    icon.SetAnchors(anchors);
}

// ---- Rewards on the bar ------------------------------------------------------------------------------

void GiftBoxPositionInfo::Describe(Engine::Fields<GiftBoxPositionInfo>& f) {
    f.Value("type", &GiftBoxPositionInfo::Type);
    f.Value("sprite", &GiftBoxPositionInfo::BoxSprite).Required();
    f.Value("offset", &GiftBoxPositionInfo::Offset);
}

void TaskRewardView::Describe(Engine::Fields<TaskRewardView>& f) {
    PARTS(f, BoxImage, Button, AnimationStartPoint);
    f.List("boxes", &TaskRewardView::BoxInfos);
}

void TaskRewardView::Show(int32_t rewardIndex, const std::function<void()>& clickAction) {
    if (!TaskManager::Instance()) return;
    const GiftBoxType type = TaskManager::Instance()->GetBoxTypeFromRewardIndex(rewardIndex);
    const auto box = std::ranges::find(BoxInfos, type, &GiftBoxPositionInfo::Type);
    BoxImage->SetupSprite(box == BoxInfos.end() ? nullptr : box->BoxSprite, false);
    const Engine::Vec2 offset = box == BoxInfos.end() ? Engine::Vec2() : box->Offset;
    BoxImage->Owner().SetLocalPosition({offset.X, offset.Y, 0});
    Button->RemoveAllAndAddListener({this, clickAction});
    Owner().SetActive(true);
}
void TaskRewardView::Hide() {
    Button->RemoveAllListeners();
    Owner().SetActive(false);
}

void TaskRewardsView::Describe(Engine::Fields<TaskRewardsView>& f) {
    f.Value("Hints", &TaskRewardsView::HintsHolder).Required();
    f.Value("GiftTemplate", &TaskRewardsView::RewardViewTemplate).Required();
}

Ref<TaskRewardView> TaskRewardsView::ViewOf(const std::string& rewardName) {
    for (const auto& [name, view] : _views)
        if (name == rewardName) return view;
    const Ref<TaskRewardView> view = RewardViewTemplate->Owner().Copy(&Owner())->Get<TaskRewardView>();
    _views.emplace_back(rewardName, view);
    return view;
}

void TaskRewardsView::UpdateView(bool showNextReward) {
    const Ref<TaskManager> tasks = TaskManager::Instance();
    if (!tasks)
        return Tarvik::Log::TraceError(GameLogTag::Window, "TaskRewardsView.Init: Cannot get TaskManager");
    RewardViewTemplate->Owner().SetActive(false);
    std::vector<TaskRewardInfo> rewards = tasks->TaskRewards();
    // Rewards that tasks don't earn stand at the end of the list and have no place on the bar.
    while (!rewards.empty() && rewards.back().CountCompletedTasks < 0) rewards.pop_back();
    for (const auto& [name, view] : _views) view->Hide();
    const auto count = static_cast<float>(std::max<size_t>(tasks->Tasks().size(), 1));
    bool isOnlyLast = !showNextReward;
    for (size_t i = 0; i < rewards.size() && rewards[i].CountCompletedTasks >= 0; ++i) {
        const Ref<TaskRewardView> view = ViewOf(rewards[i].RewardName);
        PlaceOnBar(view->Owner(), static_cast<float>(rewards[i].CountCompletedTasks) / count);
        const bool isLast = i + 1 == rewards.size();
        if (tasks->IsMilestoneRewarded(rewards[i].RewardName) || (isOnlyLast && !isLast)) continue;
        const auto tell = [hints = HintsHolder, view, items = rewards[i].RewardItems()] {
            hints->ShowRewardHint(&view->Owner(), items);
        };
        view->Show(static_cast<int32_t>(i), tell);
        tell();  // only the hint of the last view stays open
        isOnlyLast = true;
    }
}

void TaskRewardsView::HideHints(bool force) {
    HintsHolder->Hide(force);
}

// ---- Dialogs on the bar ------------------------------------------------------------------------------

void DialogIconsView::Describe(Engine::Fields<DialogIconsView>& f) {
    f.Value("DialogIcon", &DialogIconsView::Icon).Required();
}

void DialogIconsView::UpdateView() {
    Icon->SetActive(false);
    const Ref<DialogManager> dialogs = DialogManager::Instance();
    const Ref<TaskManager> tasks = TaskManager::Instance();
    if (!dialogs || !tasks || tasks->Tasks().empty()) return;
    const int32_t next = dialogs->GetNextDialogTasksCount();
    if (next < 0) return;
    Icon->SetActive(true);
    PlaceOnBar(*Icon, static_cast<float>(next) / static_cast<float>(tasks->Tasks().size()));
}

// ---- The bar -----------------------------------------------------------------------------------------

void ProgressUI::Describe(Engine::Fields<ProgressUI>& f) {
    f.Base<BaseUI>();
    PARTS(f, ProgressFill, ProgressText);
    f.Value("Gifts", &ProgressUI::TaskRewardsView).Required();
    f.Value("Dialogs", &ProgressUI::DialogIconsView).Required();
    f.Value("Restaurant", &ProgressUI::Restaurant);
    f.Value("House", &ProgressUI::House);
    f.Value("sound", &ProgressUI::ProgressSound);
}

void ProgressUI::Destroyed() {
    TweenHelper::ResetSequence(_showSequence, Engine::Callbacks::Run);
    BaseUI::Destroyed();
}

float ProgressUI::CompletedShare() const {
    const Ref<TaskManager> tasks = TaskManager::Instance();
    const size_t all = tasks ? tasks->Tasks().size() : 0;
    return all == 0 ? ProgressFill->Fill()
                    : static_cast<float>(tasks->CompletedTasks().size()) / static_cast<float>(all);
}

void ProgressUI::ShowShare(float share) {
    ProgressFill->SetFill(share);
    ProgressText->SetupText({std::to_string(static_cast<int>(std::floor(share * 100 + 0.001f))), "%"});
}

void ProgressUI::Init() {
    BaseUI::Init();
    ShowShare(CompletedShare());
    TaskRewardsView->UpdateView(true);
    DialogIconsView->UpdateView();
    Hide(true);
}

void ProgressUI::Show(bool force) {
    if (IsShown() && !force) return;
    BaseUI::Show(force);
    ShowWhose();
    if (!_showSequence.IsAlive()) ShowShare(CompletedShare());
    TaskRewardsView->UpdateView(true);
    DialogIconsView->UpdateView();
    if (!HasRoomForHint()) TaskRewardsView->HideHints(true);
}

// Shows the restaurant's name and picture, because a window above the bar may show other restaurants.
void ProgressUI::ShowWhose() const {
    const Ref<RoomLevelManager> room = RoomLevelManager::Instance();
    if (!room) return;
    const std::string& name = room->RestaurantName;
    if (Restaurant)
        Restaurant->SetupText(EpisodesManager::GetLocaleCardTextNode(name, EpisodeCardView::EpisodeNodeName));
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    if (House && episodes)
        House->ShowWhenLoaded(episodes->GetItemBackAsync(name, EpisodeStatus::Completed), House->GetSprite());
}

// Whether a window is open and leaves room for the hint about a gift above the bar.
bool ProgressUI::HasRoomForHint() const {
    const Ref<WindowController> top =
        WindowManager::Exists() ? WindowManager::Current().CurrentWindow() : nullptr;
    if (!top || !top->Owner().Parent()) return false;
    const Engine::Object& window = top->Owner();
    const Engine::Vec3 edge = window.Parent()->PointToWorld(window.LocalPosition() +
                                                            Engine::Vec3{0, window.LocalRect().Bottom(), 0});
    const Engine::Vec3 place = Engine::Canvas::PlaceOver(edge, window, Owner());
    const Engine::Object& hint = TaskRewardsView->HintsHolder->RewardHintPrefab->Owner();
    // The bar may still be sliding in, so its final position counts.
    const float room = Owner().PointFromWorld(place).Y + LocalHideOffset().Y;
    return room > hint.LocalRect().Top();
}

void ProgressUI::Hide(bool force) {
    BaseUI::Hide(force);
    TaskRewardsView->HideHints(force);
}

void ProgressUI::ShowFromRewardWindow() {
    BaseUI::Show(true);
    TaskRewardsView->UpdateView(false);
    DialogIconsView->UpdateView();
}

Engine::Promise<> ProgressUI::ShowTemporarily() {
    const float start = ProgressFill->Fill(), end = CompletedShare();
    Show(false);
    ShowShare(start);
    UpdateOtherUiState(true);
    TaskRewardsView->UpdateView(true);
    if (!IsShown()) TaskRewardsView->HideHints(true);  // an open window has hidden the bar
    DialogIconsView->UpdateView();
    // If the bar is still filling up, it goes on from there, and both callers wait for the same end.
    _showSequence = TweenHelper::CreateSequence(this);
    if (!_left) _left.emplace();
    const auto leave = [this, end] {
        ShowShare(end);
        Hide(false);
        UpdateOtherUiState(false);
        std::exchange(_left, {})->Resolve();
    };
    _showSequence.Wait(0.5f)
        .Call({this, [this] { SoundHelper::PlaySound(ProgressSound); }})
        .Append(FillTo(ProgressFill, end, std::abs(end - start) / 0.06f).Ease(Engine::Ease::InOutSine))
        .Wait(0.3f)
        .Call({this, leave});
    return *_left;
}

// Hides the rest of the HUD while the bar is shown. If a window is open, the window decides what is shown.
void ProgressUI::UpdateOtherUiState(bool isBarShown) {
    if (const Ref<WindowController> top = WindowManager::Current().CurrentWindow())
        return top->UpdateUiState();
    const Ref<UiManager> hud = UiManager::Instance();
    if (!hud) return;
    const auto others = hud->GetAllUi([this](const BaseUI& ui) { return &ui != this; });
    isBarShown ? UiExtensions::Hide(others) : UiExtensions::Show(others);
}

}  // namespace Zadodir
