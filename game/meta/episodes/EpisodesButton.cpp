#include "game/meta/episodes/EpisodesButton.h"

#include "framework/events/EventManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/RoomEvents.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

void EpisodesButton::Describe(Engine::Fields<EpisodesButton>& f) {
    f.Base<BaseLayoutElementUI>();
    PARTS(f, Attention);
    f.Value("Invitation", &EpisodesButton::Invitation);
}

void EpisodesButton::Init() {
    BaseLayoutElementUI::Init();
    _button = Get<ButtonWrapper>();
    _button->RemoveAllAndAddListener({this, &EpisodesButton::OnClick});
    UpdateAttention();
    EventManager::Subscribe<UpdateProgress>(this, &EpisodesButton::OnUpdateProgress);
    EventManager::Subscribe<TaskCompleted>(this, &EpisodesButton::OnTaskCompleted);
}

void EpisodesButton::Step() {
    if (Invitation)
        Invitation->SetActive(Attention->IsActiveSelf() && !_hasInvited && IsShown() &&
                              !IsSequencePlaying() && !TutorialsManager::IsAnyActive());
}

void EpisodesButton::OnClick() {
    _hasInvited |= IsInviting();
    TellPublisher("self_button_click", {{"task_click", ""}});
    if (const Ref<EpisodesManager> episodes = EpisodesManager::Instance()) episodes->ShowEpisodesWindow();
}

bool EpisodesButton::IsActiveAttention() const {
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    if (!episodes || !episodes->CanUseUnlockToken()) return false;
    const auto isAvailable = [](const auto& episode) { return episode.second == EpisodeStatus::Available; };
    return std::ranges::any_of(episodes->GetEpisodeStatuses(), isAvailable);
}

void EpisodesButton::UpdateAttention() {
    Attention->SetActive(IsActiveAttention());
}

}  // namespace Zadodir
