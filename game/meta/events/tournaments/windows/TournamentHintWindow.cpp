#include "game/meta/events/tournaments/windows/TournamentHintWindow.h"

#include "engine/assets/Template.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/meta/events/tournaments/windows/TournamentPictures.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

void TournamentHintWindow::Describe(Engine::Fields<TournamentHintWindow>& f) {
    PARTS(f, BackgroundHolder, HintHolder);
}

bool TournamentHintWindow::TryShow(const Engine::Callback<>& onHide) {
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (!tournament) {
        Controller()->Hide(true);
        return false;
    }
    Controller()->Show();
    if (onHide) Controller()->Hidden().Then([onHide] { onHide(); });
    tournament->GetCustomHintWindow().Then([self = Ref<TournamentHintWindow>(this)](const auto& hint) {
        if (!self || !self->Controller()->IsInteractable()) return;
        if (!hint) return self->Controller()->Hide();
        self->HintHolder->DestroyChildren();
        hint->Copy(self->HintHolder);
    });
    TournamentPictures::ShowBackground(BackgroundHolder, tournament->GetCustomBackground(), false, true);
    return true;
}

void TournamentHintWindow::DeInit() {
    HintHolder->DestroyChildren();
    BackgroundHolder->DestroyChildren();
}

}  // namespace Zadodir
