#include "game/room/items/ImprovementPointer.h"

#include "engine/object/Object.h"
#include "framework/events/EventManager.h"
#include "game/messages/WindowEvents.h"

namespace Zadodir {

void ImprovementPointer::Init(RoomStarter&) {
    Tarvik::EventManager::Subscribe<ScrollMoveToPointer>(this, &ImprovementPointer::OnMoveTo);
    _startPos = Owner().Position().XY();
}

void ImprovementPointer::OnMoveTo(const ScrollMoveToPointer& e) {
    if (e.ImprovementName == Improvement)
        Tarvik::EventManager::Fire(ScrollMoveTo{_startPos.X, _startPos.Y, e.Force});
}

}  // namespace Zadodir
