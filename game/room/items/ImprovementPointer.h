// Where the room's view goes to show one of its things.
#pragma once

#include "game/room/RoomStarter.h"

namespace Zadodir {

struct ScrollMoveToPointer;

class ImprovementPointer final : public BaseRoomComponent {
public:
    std::string Improvement;
    Engine::Ref<Engine::Object> InSight;  // of something large: the part that whoever stands nearer must see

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
