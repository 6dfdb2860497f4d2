// Marks the point to which the room's view moves to show an item.
#pragma once

#include "game/room/RoomStarter.h"

namespace Zadodir {

struct ScrollMoveToPointer;

class ImprovementPointer final : public BaseRoomComponent {
public:
    std::string Improvement;
    Engine::Ref<Engine::Object> InSight;  // the part of the item that must be visible after the move

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override {}

    static void Describe(Engine::Fields<ImprovementPointer>& f) {
        f.Value("improvement", &ImprovementPointer::Improvement).Required();
        f.Value("in_sight", &ImprovementPointer::InSight);
    }

private:
    void OnMoveTo(const ScrollMoveToPointer& e);
    Engine::Vec2 PlaceToShow() const;

    Engine::Vec2 _startPos;
};

}  // namespace Zadodir
