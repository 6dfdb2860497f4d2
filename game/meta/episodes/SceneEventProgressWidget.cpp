#include "game/meta/episodes/SceneEventProgressWidget.h"

#include "engine/core/Text.h"
#include "engine/text/Text.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/room/RoomLevelManager.h"

namespace Zadodir {

using Engine::Ref;

void SceneEventProgressWidget::Describe(Engine::Fields<SceneEventProgressWidget>& f) {
    PARTS(f, ProgressBarText, ProgressBar, NewSceneImage);
}

void SceneEventProgressWidget::Enabled() {
    const Ref<Engine::CanvasGroup> group = Owner().GetOrAdd<Engine::CanvasGroup>();
    const ProgressController& progress = GameState::Instance().Get<ProgressController>();
    const Ref<RoomLevelManager> room = RoomLevelManager::Instance();
    const bool isShown = room && !(EpisodesManager::Instance() && progress.IsAllEpisodesCompleted());
    group->SetAlpha(isShown ? 1 : 0);
    group->SetBlocksTouches(isShown);
    if (!room) return;
    const int32_t total = progress.GetTotalLevelCount(room->RestaurantName);
    ShowProgress(room->CurrentLevelId.IsPrestigeLevel() ? total : room->CurrentLevelId.LevelIndex + 1, total);
    if (isShown && EpisodesManager::Instance()) ShowNewScene();
}

void SceneEventProgressWidget::ShowProgress(int32_t level, int32_t total) {
    ProgressBarText->SetText(Engine::Format("{0}/{1}", level, total));
    ProgressBar->SetFill(total > 0 ? static_cast<float>(level) / static_cast<float>(total) : 0);
}

void SceneEventProgressWidget::ShowNewScene() {
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    const std::string name = episodes->GetEpisodeByLocked();
    if (name.empty() || !NewSceneImage) return;
    NewSceneImage->ShowWhenLoaded(episodes->GetItemBackAsync(name, EpisodeStatus::Completed),
                                  NewSceneImage->GetSprite());
}

}  // namespace Zadodir
