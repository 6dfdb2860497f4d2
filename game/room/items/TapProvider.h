// Finds out which thing of the room a finger means: a tap lets it hop, a long press offers to change its look.
#pragma once

#include "engine/input/Pointer.h"
#include "framework/events/EventBus.h"
#include "game/core/sound/SoundId.h"
#include "game/room/RoomStarter.h"

namespace Engine {
class Collider;
}

namespace Zadodir {

class RoomClickAnimation;
class RoomItemController;
class RoomItemPunchEffect;

// On a thing of the room, with its colliders below.
class RoomItemTapListener final : public BaseRoomComponent {
public:
    static inline const SoundId OnTapSound{"Interior_Location"};

    int32_t Priority = 0;          // the highest gets a finger first
    bool LongClickLocked = false;  // long presses go through it

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override {}

    bool CheckPosition(Engine::Vec3 clickPosition) const;
    bool CanShowImprovementWindow(Engine::Vec3 pointPosition) const;
    bool OnLongPointDown(Engine::Vec3 pointPosition);  // both say whether it takes the finger
    bool OnPointClick(Engine::Vec3 pointPosition);

    static void Describe(Engine::Fields<RoomItemTapListener>& f);

private:
    Engine::Ref<RoomItemController> _roomItemController;
    std::vector<Engine::Ref<RoomItemPunchEffect>> _roomItemPunchEffects;
    std::vector<Engine::Ref<RoomClickAnimation>> _roomClickAnimations;
    std::vector<Engine::Ref<Engine::Collider>> _colliders;
    bool _canPlayAnimation = true;
};

// On the area that takes the room's drags.
class TapProvider final : public BaseRoomComponent,
                          public Engine::TakesPresses,
                          public Engine::TakesReleases,
                          public Engine::TakesClicks,
                          public Engine::TakesDragStarts,
                          public Engine::TakesDragEnds {
public:
    static constexpr float LongPressStart = 0.2f, LongPress = 1.2f;  // seconds

    Engine::Ref<Engine::Object> ListenersRoot;
    // All with the place in the world where the finger went down.
    Tarvik::EventBus<Engine::Vec3> PointerUpEventBus, LongPointStartedEventBus;
    Tarvik::EventBus<Engine::Vec3> ChangeableClickedEventBus;  // a longer press would have changed its look
    Tarvik::EventBus<> BeginDragEventBus;

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override {}
    void Step() override;

    void PointerPressed(const Engine::Pointer& pointer) override;
    void PointerReleased(const Engine::Pointer& pointer) override;
    void PointerClicked(const Engine::Pointer& pointer) override;
    void DragStarted(const Engine::Pointer& pointer) override;
    void DragEnded(const Engine::Pointer& pointer) override;

    static void Describe(Engine::Fields<TapProvider>& f);

private:
    std::vector<Engine::Ref<RoomItemTapListener>> _listeners;
    Engine::Vec3 _startMousePos;
    float _pressedTime = -1;  // none is running
    bool _isDragging = false;
    bool _isShowingLongPressAnim = false;
};

}  // namespace Zadodir
