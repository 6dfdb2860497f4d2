#include "game/meta/episodes/EpisodesWindow.h"

#include "engine/tween/TweenNode.h"
#include "engine/ui/ListView.h"
#include "engine/ui/ScrollView.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/messages/RoomEvents.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/publisher/VelkManager.h"
#include "game/room/tasks/ProgressUI.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/lists/ScrollAreaMask.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

// ---- EpisodeButtons and others -----------------------------------------------------------------------

void EpisodesFilterTab::Describe(Engine::Fields<EpisodesFilterTab>& f) {
    f.Base<BaseTab>();
    f.Value("group", &EpisodesFilterTab::EpisodesGroup);
}
void EpisodesFilterTab::Select(bool force) {
    if (Selected && !force) return;
    BaseTab::Select(force);
    EventManager::Fire(EpisodesFilterTab_Select{EpisodesGroup});
}

void EpisodeButtons::Describe(Engine::Fields<EpisodeButtons>& f) {
    PARTS(f, ButtonStart, ButtonContinue, ButtonLocked);
}
void EpisodeButtons::Setup(const std::string& episodeName, EpisodeStatus status,
                           const EpisodeAction& onContinueAction, const EpisodeAction& onShowConfirm) {
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    const bool isLocked = episodes && episodes->IsLockedView(episodeName);
    SetActive(ButtonContinue, status == EpisodeStatus::Completed || status == EpisodeStatus::Active);
    if (const auto label = ButtonContinue->Owner().GetBelow<LocaleText>())
        label->SetupId(EpisodesManager::IsHere(episodeName) ? "Windows.EpisodesWindow.Stay"
                                                            : "Windows.EpisodesWindow.Continue");
    SetActive(ButtonStart, status == EpisodeStatus::Available && !isLocked);
    SetActive(ButtonLocked, isLocked);
    ButtonContinue->RemoveAllAndAddListener({this, [=] { onContinueAction(episodeName); }});
    ButtonStart->RemoveAllAndAddListener({this, [=] { onShowConfirm(episodeName); }});
}

void EpisodeConfirmationView::Describe(Engine::Fields<EpisodeConfirmationView>& f) {
    PARTS(f, Text, ConfirmBtn, BackBtn);
}
void EpisodeConfirmationView::Setup(const std::string& episodeName, const EpisodeAction& onConfirmAction,
                                    const std::function<void()>& onBackAction) {
    Text->SetupText(EpisodesManager::GetLocaleCardTextNode(episodeName, "OpenEpisodeDialogText"));
    ConfirmBtn->RemoveAllAndAddListener({this, [=] { onConfirmAction(episodeName); }});
    BackBtn->RemoveAllAndAddListener({this, onBackAction});
}

// ---- The window --------------------------------------------------------------------------------------

void EpisodesWindow::Describe(Engine::Fields<EpisodesWindow>& f) {
    PARTS(f, List, ComingUpItem, EpisodeCardView, EpisodeButtons, ConfirmationView, EpisodeItemsScroll);
    f.List("tabs", &EpisodesWindow::EpisodesFilterTabs);
    f.Value("TabsBar", &EpisodesWindow::TabsBar);
}

void EpisodesWindow::Init() {
    _subscriptions.When<EpisodeItem_Select>(this, &EpisodesWindow::OnEpisodeItemViewSelect);
    _subscriptions.When<EpisodesFilterTab_Select>(this, &EpisodesWindow::OnEpisodeFilterTabSelect);
    EpisodeCardView->Init();
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    if (!episodes) return;

    int32_t shown = 0;
    for (const Ref<EpisodesFilterTab>& tab : EpisodesFilterTabs) {
        tab->Init();
        const bool hasEpisodes = episodes->CountGroup(tab->EpisodesGroup) > 0;
        tab->Owner().SetActive(hasEpisodes);
        if (hasEpisodes && ++shown == 1) tab->Select(false);
    }
    if (TabsBar) TabsBar->SetActive(shown > 1);
    Setup();
}

void EpisodesWindow::Init(const std::string& episodeName) {
    Init();
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    if (!episodes || episodes->GetEpisodeStatus(episodeName) == EpisodeStatus::Unknown) return;
    auto item = std::ranges::find_if(_episodeItems,
                                     [&](const auto& each) { return each->EpisodeName == episodeName; });
    if (item != _episodeItems.end()) (*item)->Select(false);
}

void EpisodesWindow::DeInit() {
    EpisodeCardView->DeInit();
    for (const Ref<EpisodeItemView>& item : _episodeItems)
        if (item) item->DeInit();
}

void EpisodesWindow::UpdateUiState(bool isShown) {
    BaseWindow::UpdateUiState(isShown);
    const Ref<UiManager> hud = UiManager::Instance();
    if (!hud) return;
    const std::vector<Ref<ProgressUI>> bars = hud->GetUi<ProgressUI>();
    isShown ? UiExtensions::Show(bars) : UiExtensions::Hide(bars);
}

// ---- The list ----------------------------------------------------------------------------------------

Ref<EpisodesFilterTab> EpisodesWindow::SelectedEpisodesFilterTab() const {
    auto selected = std::ranges::find_if(EpisodesFilterTabs, [](const auto& tab) { return tab->Selected; });
    return selected == EpisodesFilterTabs.end() ? nullptr : *selected;
}

EpisodesGroup EpisodesWindow::SelectedEpisodesGroupGroup() const {
    const Ref<EpisodesFilterTab> tab = SelectedEpisodesFilterTab();
    return tab ? tab->EpisodesGroup : EpisodesGroup::All;
}

void EpisodesWindow::OnEpisodeFilterTabSelect(const EpisodesFilterTab_Select& e) {
    for (const Ref<EpisodesFilterTab>& tab : EpisodesFilterTabs)
        if (tab->EpisodesGroup != e.EpisodesGroup) tab->Unselect();
    Setup();
}

void EpisodesWindow::Setup() {
    for (const Ref<EpisodeItemView>& item : _episodeItems)
        if (item) item->DeInit();
    _currentEpisodeItem = nullptr;
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    SetupEpisodeViews(SortEpisodes(episodes ? episodes->GetEpisodeStatuses() : Episodes()));
    ConfirmationView->Hide();
}

EpisodesWindow::Episodes EpisodesWindow::SortEpisodes(Episodes episodes) {
    const ProgressController& progress = GameState::Instance().Get<ProgressController>();
    const auto place = [&](const std::pair<std::string, EpisodeStatus>& episode) {
        switch (episode.second) {
            case EpisodeStatus::Completed:
                return -3;
            case EpisodeStatus::Active:
                return -2;
            case EpisodeStatus::Available:
                return -1;
            default: {
                // Locked episodes that the config doesn't unlock come last.
                const int32_t toFinish = progress.GetCompleteEpisodesToUnlock(episode.first);
                return toFinish < 0 ? INT32_MAX : toFinish;
            }
        }
    };
    std::ranges::stable_sort(episodes, {}, place);
    return episodes;
}

void EpisodesWindow::ShowEpisode(EpisodeItemView& item, int index) {
    const auto& [name, status] = _episodes[static_cast<size_t>(index)];
    item.OnShown.Subscribe(this, &EpisodesWindow::OnShownEpisodeItem);
    item.Setup(name, status);
}

void EpisodesWindow::SetupEpisodeViews(Episodes episodes) {
    if (!EpisodesManager::Instance()) return;
    _episodes = std::move(episodes);
    std::erase_if(_episodes, [group = SelectedEpisodesGroupGroup()](const auto& episode) {
        return !EpisodesManager::CheckGroup(episode.second, group);
    });
    List->Show(static_cast<int>(_episodes.size()), this, &EpisodesWindow::ShowEpisode);
    _episodeItems = List->Rows<EpisodeItemView>();
    if (!_episodeItems.empty()) _episodeItems.front()->Select(false);
    const Ref<VelkManager> publisher = VelkManager::Instance();
    if (publisher && publisher->GetChannel("partner")) ComingUpItem->SetActive(false);
    ComingUpItem->SetSiblingIndex(SIZE_MAX);
    EpisodeItemsScroll->SetNormalizedPosition({0, 1});
    ShowEdgesOfList();
}

void EpisodesWindow::ShowEdgesOfList() {
    if (const Ref<ScrollAreaMask> edges = EpisodeItemsScroll->Owner().GetAbove<ScrollAreaMask>())
        edges->Init();
}

void EpisodesWindow::OnShownEpisodeItem(const Ref<EpisodeItemView>& item) {
    const auto isShown = [](const Ref<EpisodeItemView>& each) { return each && each->IsShown(); };
    if (!isShown(item) || !std::ranges::all_of(_episodeItems, isShown)) return;
    for (const Ref<EpisodeItemView>& each : _episodeItems)
        each->OnShown.Unsubscribe(this, &EpisodesWindow::OnShownEpisodeItem);
    ShowEdgesOfList();
    ShowWholeRow();
    OnShownEpisodesItems.Fire(_episodeItems);
}

// ---- The selected episode ----------------------------------------------------------------------------

void EpisodesWindow::OnEpisodeItemViewSelect(const EpisodeItem_Select& e) {
    if (!EpisodesManager::Instance() || e.EpisodeItemView == _currentEpisodeItem) return;
    _currentEpisodeItem = e.EpisodeItemView;
    const auto goThere = [](const std::string& name) {
        if (const Ref<EpisodesManager> episodes = EpisodesManager::Instance()) episodes->StartEpisode(name);
    };
    const auto ask = [self = Ref<EpisodesWindow>(this)](const std::string& name) { self->ShowConfirm(name); };
    EpisodeButtons->Setup(_currentEpisodeItem->EpisodeName, _currentEpisodeItem->EpisodeStatus, goThere, ask);
    EpisodeButtons->ButtonLocked->RemoveAllAndAddListener(
        {EpisodeCardView.Get(), &EpisodeCardView::RepeatWhyLocked});
    for (const Ref<EpisodeItemView>& item : _episodeItems)
        if (item != _currentEpisodeItem) item->Unselect();
    ConfirmationView->Hide();
    ShowWholeRow();
}

void EpisodesWindow::ShowWholeRow() {
    if (!_currentEpisodeItem || !_currentEpisodeItem->IsShown()) return;
    constexpr float SoftEdge = 40;
    const Engine::Object& row = _currentEpisodeItem->Owner();
    const Engine::Rect own = row.LocalRect();
    Engine::Rect seen = EpisodeItemsScroll->VisiblePart(row);
    const auto missing = [](float low, float high, float seenLow, float seenHigh) {
        const float after = high + SoftEdge - seenHigh, before = seenLow - low + SoftEdge;
        return after > 0 ? after : std::min(-before, 0.f);
    };
    const Engine::Vec2 way{missing(own.Left(), own.Right(), seen.Left(), seen.Right()),
                           missing(own.Bottom(), own.Top(), seen.Bottom(), seen.Top())};
    if (way == Engine::Vec2()) return;
    seen.X += way.X, seen.Y += way.Y;
    // `ScrollTo` works out the position within the list's limits. The animation then moves there from
    // `start`.
    const Engine::Vec2 start = EpisodeItemsScroll->NormalizedPosition();
    EpisodeItemsScroll->ScrollTo(seen, row);
    const Engine::Vec2 end = EpisodeItemsScroll->NormalizedPosition();
    EpisodeItemsScroll->SetNormalizedPosition(start);
    TweenHelper::ReplaceSequence(this, _scrolling)
        .Append(Engine::TweenTo(EpisodeItemsScroll, &Engine::ScrollView::NormalizedPosition,
                                &Engine::ScrollView::SetNormalizedPosition, end, 0.25f));
}

void EpisodesWindow::ShowConfirm(const std::string& episodeName) {
    const auto open = [](const std::string& name) {
        if (const Ref<EpisodesManager> episodes = EpisodesManager::Instance()) episodes->UnlockEpisode(name);
    };
    const auto goBack = [view = ConfirmationView] { view->Hide(); };
    ConfirmationView->Setup(episodeName, open, goBack);
    ConfirmationView->Show();
}

}  // namespace Zadodir
