#include "game/room/items/ImprovementPointer.h"

#include "engine/object/Object.h"
#include "framework/events/EventManager.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/messages/WindowEvents.h"

namespace Zadodir {

void ImprovementPointer::Init(RoomStarter&) {
    Tarvik::EventManager::Subscribe<ScrollMoveToPointer>(this, &ImprovementPointer::OnMoveTo);
    _startPos = Owner().Position().XY();
}

void ImprovementPointer::OnMoveTo(const ScrollMoveToPointer& e) {
    if (e.ImprovementName != Improvement) return;
    const Engine::Vec2 place = PlaceToShow();
    Tarvik::EventManager::Fire(ScrollMoveTo{place.X, place.Y, e.Force});
}

Engine::Vec2 ImprovementPointer::PlaceToShow() const {
    const Engine::Ref<DefaultCamera> eye = DefaultCamera::Instance();
    if (!InSight || !eye || !eye->Camera()) return _startPos;
    const Engine::Vec2 part = InSight->Position().XY(), near = eye->Camera()->WorldRect().Size() * 0.3f;
    return {std::clamp(_startPos.X, part.X - near.X, part.X + near.X),
            std::clamp(_startPos.Y, part.Y - near.Y, part.Y + near.Y)};
}

}  // namespace Zadodir
