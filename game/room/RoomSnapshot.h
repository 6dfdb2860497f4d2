// Takes the pictures of the unfinished room for the restaurant's ending.
#pragma once

#include "engine/time/Task.h"
#include "game/core/camera/Snapshot.h"
#include "game/messages/RoomEvents.h"

namespace Zadodir {

class RoomSnapshot final : public Snapshot {
public:
    int PreviewWidth() const override { return 1920; }
    int PreviewHeight() const override { return 768; }

    static void Describe(Engine::Fields<RoomSnapshot>&) {}

    void Created() override;

private:
    void OnRequest(const RoomEndLevel_Snapshot& e);
    Engine::Task MakeRoomSnapshot(ImprovementInfos improvementsToHide);
};

}  // namespace Zadodir
