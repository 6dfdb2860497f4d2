#include "game/meta/vanity/windows/VisitorAnimationsPreview.h"

#include "framework/utils/Collections.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/vanity/windows/VisitorsSubWindow.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Contains;

void VisitorAnimationToggle::Describe(Engine::Fields<VisitorAnimationToggle>& f) {
    f.Base<BaseTab>();
    f.Value("type", &VisitorAnimationToggle::Type);
}
void VisitorAnimationToggle::Select(bool force) {
    if (Selected && !force) return;
    BaseTab::Select(force);
    OnSelected.Fire(Type);
}

void VisitorAnimationsPreview::Describe(Engine::Fields<VisitorAnimationsPreview>& f) {
    f.Value("only_unlocked", &VisitorAnimationsPreview::ShowOnlyUnlockedVisitors);
    PARTS(f, VisitorsHolder);
    f.List("toggles", &VisitorAnimationsPreview::Toggles).Required();
}

void VisitorAnimationsPreview::Setup() {
    for (const Ref<VisitorAnimationToggle>& toggle : Toggles) {
        toggle->Init();
        toggle->OnSelected.Subscribe(this, &VisitorAnimationsPreview::OnCurrentAnimChanged);
    }
    for (const auto& [name, visitor] : _createdVisitors)
        if (visitor) visitor->SetupAnimationPause(false);
}

// ---- The visitor -------------------------------------------------------------------------------------

void VisitorAnimationsPreview::SetupSelectedVisitorAnimation(const NameGetter& visitorName) {
    if (!CommonVisitorsManager::Instance()) return;
    Present(nullptr);
    const std::string name = visitorName();
    const Ref<VisitorView> known = _createdVisitors[name];
    if (known) return Present(known);
    if (_isDownloadingVisitors) return;

    _isDownloadingVisitors = true;
    const Ref<VisitorAnimationsPreview> self = this;
    const auto end = [self] {
        if (self) self->_isDownloadingVisitors = false;
    };
    const auto present = [self, visitorName] {
        if (self) self->Present(self->Create(visitorName()));
    };
    CommonVisitorsManager::Roster().CacheWindowVisitors(false).Finally(end).Then(present).Catch(
        [](const std::exception&) {});  // such as a failed download, which was logged already
}

Ref<VisitorView> VisitorAnimationsPreview::Create(const std::string& visitorName) {
    const Ref<CommonVisitorsManager> visitors = CommonVisitorsManager::Instance();
    Ref<VisitorView>& created = _createdVisitors[visitorName];
    if (created || !visitors) return created;
    const auto names = visitors->GetWindowVisitorNames(ShowOnlyUnlockedVisitors);
    if (!Contains(names, visitorName)) return nullptr;
    const auto views = CommonVisitorsManager::Roster().GetVisitors({visitorName});
    if (views.empty()) return nullptr;
    created = &CreateInstance(*views.back()->View(), VisitorsHolder);
    created->Owner().SetLocalPosition({});
    created->Owner().SetLayerBelow(VisitorsHolder->Layer());
    return created;
}

void VisitorAnimationsPreview::Present(const Ref<VisitorView>& visitor) {
    if (_currentVisitor) {
        _currentVisitor->SetActive(false);
        _currentVisitor->Animation()->OnCompleteAnimation.Unsubscribe(
            this, &VisitorAnimationsPreview::OnAnimationEnded);
    }
    _currentVisitor = visitor;
    if (!visitor) return;
    visitor->SetActive(true);
    visitor->Animation()->OnCompleteAnimation.Subscribe(this, &VisitorAnimationsPreview::OnAnimationEnded);
    ReturnToDefaultAnim();
    PlayCurrentAnimation();
}

// ---- Moods -------------------------------------------------------------------------------------------

void VisitorAnimationsPreview::ReturnToDefaultAnim() {
    _currentAnim = Toggles.front()->Type;
    for (const Ref<VisitorAnimationToggle>& toggle : Toggles) toggle->Unselect();
    Toggles.front()->SelectSilently();
}

void VisitorAnimationsPreview::PlayCurrentAnimation() {
    if (!_currentVisitor) return;
    _playCallback = _currentAnim != VisitorEmotionType::idle;
    _currentVisitor->ShowEmotion(_currentAnim, false);
}

void VisitorAnimationsPreview::OnCurrentAnimChanged(VisitorEmotionType type) {
    _currentAnim = type;
    for (const Ref<VisitorAnimationToggle>& toggle : Toggles)
        if (toggle->Type != type) toggle->Unselect();
    PlayCurrentAnimation();
}

void VisitorAnimationsPreview::OnAnimationEnded() {
    if (std::exchange(_playCallback, false)) ReturnToDefaultAnim();
}

// ---- The window --------------------------------------------------------------------------------------

void VisitorPreviewWindow::Describe(Engine::Fields<VisitorPreviewWindow>& f) {
    PARTS(f, Preview, Words, OkButton, InviteButton);
}

// The guest at the end of the blog's present level comes with its last like.
static int32_t MissingLikes() {
    const Ref<BlogManager> blog = BlogManager::Instance();
    if (!blog) return 0;
    const Ref<BlogProgressSubManager> progress = blog->ProgressManager();
    float start = 0, end = 0;
    const float likes = progress->GetFullBlogXpCount(progress->CurrentLevelId(), start, end);
    return static_cast<int32_t>(std::lround(end - likes));
}

void VisitorPreviewWindow::ShowWindow(const std::string& visitor) {
    Preview->Setup();
    Preview->SetupSelectedVisitorAnimation([visitor] { return visitor; });
    _visitor = visitor;
    const bool isWon = CommonVisitorsManager::Roster().IsVisitorUnlocked(visitor);
    OkButton->Owner().SetActive(!isWon);
    InviteButton->Owner().SetActive(isWon);
    InviteButton->RemoveAllAndAddListener({this, &VisitorPreviewWindow::Invite}, true);
    Words->SetupText(
        isWon ? LocaleController::Translate("Windows.VanityItemsWindow.VisitorWon")
              : LocaleController::TranslateFormat("Windows.VanityItemsWindow.VisitorAhead", MissingLikes()));
    Controller()->Show();
}

// Shows the guest among the others, so that the player knows where to find them.
void VisitorPreviewWindow::Invite() {
    CommonVisitorsManager::Roster().SetVisitorSelection(_visitor, true);
    Controller()->Hide();
    CommonWindowsHelper::ShowWindow<VanityItemsWindow>([visitor = _visitor](VanityItemsWindow& looks) {
        looks.ShowWindow({});
        const Ref<VanityItemsFilterTab> guests = looks.FilterTabs.back();
        looks.ChangeFilterTab(guests);
        guests->SubWindow->Get<VisitorsSubWindow>()->RefreshVisitorsSelection(visitor);
    });
}

}  // namespace Zadodir
