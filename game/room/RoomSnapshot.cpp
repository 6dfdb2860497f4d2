#include "game/room/RoomSnapshot.h"

#include "framework/events/EventManager.h"
#include "game/core/state/GameState.h"
#include "game/room/improvements/ImprovementManager.h"

namespace Zadodir {

using Tarvik::EventManager;

void RoomSnapshot::Created() {
    Snapshot::Created();
    EventManager::Subscribe<RoomEndLevel_Snapshot>(this, &RoomSnapshot::OnRequest);
}

void RoomSnapshot::OnRequest(const RoomEndLevel_Snapshot& e) {
    Owner().SetPosition(e.Position);
    Owner().SetActive(true);
    Run(MakeRoomSnapshot(e.ImprovementsToHide));
}

Engine::Task RoomSnapshot::MakeRoomSnapshot(ImprovementInfos improvementsToHide) {
    const Engine::Ref<ImprovementManager> room = ImprovementManager::Instance();
    if (room) room->TrySetDefaultForLocations(improvementsToHide);
    co_await Engine::NextFrame();
    EventManager::Fire(Before_Snapshot{});
    TakeScreenshot();
    EventManager::Fire(After_Snapshot{});
    if (room) room->ReturnImprovementsToState(improvementsToHide);
}

}  // namespace Zadodir
