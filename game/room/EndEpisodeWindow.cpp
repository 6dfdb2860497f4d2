#include "game/room/EndEpisodeWindow.h"

#include "game/ui/windows/WindowController.h"

namespace Zadodir {

void EndEpisodeWindow::Describe(Engine::Fields<EndEpisodeWindow>& f) {
    f.Value("TapableBack", &EndEpisodeWindow::TapableBack).Required();
}

void EndEpisodeWindow::Setup(RoomCompleteController&) {
    TapableBack->RemoveAllAndAddListener({this, [this] { Controller()->Hide(); }}, true);
}

}  // namespace Zadodir
