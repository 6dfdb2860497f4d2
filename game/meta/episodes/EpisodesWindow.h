// The window with the list of restaurants. The player enters one, unlocks the next one, or sees what must be
// done before that.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/meta/episodes/EpisodeCardView.h"
#include "game/ui/controls/BaseTab.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class ListView;
}

namespace Zadodir {

struct EpisodesFilterTab_Select;

class EpisodesFilterTab final : public BaseTab {
public:
    Zadodir::EpisodesGroup EpisodesGroup = Zadodir::EpisodesGroup::All;

    void Select(bool force = false) override;

    static void Describe(Engine::Fields<EpisodesFilterTab>& f);
};

using EpisodeAction = std::function<void(const std::string& episodeName)>;

// Shows the button that fits the selected restaurant's status.
class EpisodeButtons final : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> ButtonStart, ButtonContinue, ButtonLocked;

    void Setup(const std::string& episodeName, EpisodeStatus status, const EpisodeAction& onContinueAction,
               const EpisodeAction& onShowConfirm);

    static void Describe(Engine::Fields<EpisodeButtons>& f);
};

// Asks the player before a restaurant is unlocked.
class EpisodeConfirmationView final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> Text;
    Engine::Ref<ButtonWrapper> ConfirmBtn, BackBtn;

    void Setup(const std::string& episodeName, const EpisodeAction& onConfirmAction,
               const std::function<void()>& onBackAction);
    void Show() { Owner().SetActive(true); }
    void Hide() { Owner().SetActive(false); }

    static void Describe(Engine::Fields<EpisodeConfirmationView>& f);
};

class EpisodesWindow final : public BaseWindow {
public:
    using Items = std::vector<Engine::Ref<EpisodeItemView>>;
    using Episodes = std::vector<std::pair<std::string, EpisodeStatus>>;

    Tarvik::EventBus<const Items&> OnShownEpisodesItems;  // fired when all items are visible

    Engine::Ref<Engine::ListView> List;
    Engine::Ref<Engine::Object> ComingUpItem;
    Engine::Ref<Zadodir::EpisodeCardView> EpisodeCardView;
    Engine::Ref<Zadodir::EpisodeButtons> EpisodeButtons;
    Engine::Ref<EpisodeConfirmationView> ConfirmationView;
    Engine::Ref<Engine::ScrollView> EpisodeItemsScroll;
    std::vector<Engine::Ref<EpisodesFilterTab>> EpisodesFilterTabs;
    Engine::Ref<Engine::Object> TabsBar;  // hidden unless at least two tabs have episodes

    void Init() override;
    void Init(const std::string& episodeName);  // also selects `episodeName` if the open tab lists it
    void DeInit() override;
    void UpdateUiState(bool isShown) override;  // shows the `ProgressUI` while the window is open

    Engine::Ref<EpisodesFilterTab> SelectedEpisodesFilterTab() const;
    EpisodesGroup SelectedEpisodesGroupGroup() const;
    // In the order completed, active, available, locked; of the locked ones, the next to be unlocked first.
    static Episodes SortEpisodes(Episodes episodes);
    void ShowConfirm(const std::string& episodeName);

    static void Describe(Engine::Fields<EpisodesWindow>& f);

private:
    void Setup();
    void SetupEpisodeViews(Episodes episodes);
    void ShowEpisode(EpisodeItemView& item, int index);
    void ShowEdgesOfList();
    void OnEpisodeItemViewSelect(const EpisodeItem_Select& e);
    void OnEpisodeFilterTabSelect(const EpisodesFilterTab_Select& e);
    void ShowWholeRow();
    void OnShownEpisodeItem(const Engine::Ref<EpisodeItemView>& item);

    Episodes _episodes;  // the episodes of the selected tab
    Items _episodeItems;
    Engine::Ref<EpisodeItemView> _currentEpisodeItem;
    Engine::OwnedSequence _scrolling;
};

}  // namespace Zadodir
