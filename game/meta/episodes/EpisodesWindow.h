// Lists the restaurants. From here the player goes on in one, opens the next one, or learns what that still takes.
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

    void Select(bool force = false) override;  // tells with EpisodesFilterTab_Select

    static void Describe(Engine::Fields<EpisodesFilterTab>& f);
};

using EpisodeAction = std::function<void(const std::string& episodeName)>;

// One of them shows, as it fits the chosen restaurant.
class EpisodeButtons final : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> ButtonStart, ButtonContinue, ButtonLocked;

    void Setup(const std::string& episodeName, EpisodeStatus status, const EpisodeAction& onContinueAction,
               const EpisodeAction& onShowConfirm);

    static void Describe(Engine::Fields<EpisodeButtons>& f);
};

// Asks before a restaurant is opened.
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

    Tarvik::EventBus<const Items&> OnShownEpisodesItems;  // all have faded in

    Engine::Ref<Engine::ListView> List;
    Engine::Ref<Engine::Object> ComingUpItem;  // below it; announces more restaurants
    Engine::Ref<Zadodir::EpisodeCardView> EpisodeCardView;
    Engine::Ref<Zadodir::EpisodeButtons> EpisodeButtons;
    Engine::Ref<EpisodeConfirmationView> ConfirmationView;
    Engine::Ref<Engine::ScrollView> EpisodeItemsScroll;
    std::vector<Engine::Ref<EpisodesFilterTab>> EpisodesFilterTabs;
    Engine::Ref<Engine::Object> TabsBar;  // there when there is a choice; may be absent

    void Init() override;
    void Init(const std::string& episodeName);  // begins at this one
    void DeInit() override;
    void UpdateUiState(bool isShown) override;  // of the HUD the room's progress stays

    Engine::Ref<EpisodesFilterTab> SelectedEpisodesFilterTab() const;  // or none
    EpisodesGroup SelectedEpisodesGroupGroup() const;
    // Completed, active, available, and then the locked ones, the nearest first.
    static Episodes SortEpisodes(Episodes episodes);
    void ShowConfirm(const std::string& episodeName);

    static void Describe(Engine::Fields<EpisodesWindow>& f);

private:
    void Setup();
    void SetupEpisodeViews(Episodes episodes);
    void ShowEpisode(EpisodeItemView& item, int index);
    void ShowEdgesOfList();  // after every change of what it shows
    void OnEpisodeItemViewSelect(const EpisodeItem_Select& e);
    void OnEpisodeFilterTabSelect(const EpisodesFilterTab_Select& e);
    void ShowWholeRow();  // of the chosen one
    void OnShownEpisodeItem(const Engine::Ref<EpisodeItemView>& item);

    Episodes _episodes;  // of the chosen tab
    Items _episodeItems;
    Engine::Ref<EpisodeItemView> _currentEpisodeItem;
    Engine::Sequence _scrolling;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
