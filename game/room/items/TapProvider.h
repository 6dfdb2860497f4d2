// Lets the player tap the items of a room, and change an item's look with a long press.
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

// Reacts to taps and long presses on an item of the room.
class RoomItemTapListener final : public BaseRoomComponent {
public:
    static inline const SoundId OnTapSound{"Interior_Location"};

    int32_t Priority = 0;  // where items overlap, the one with the highest priority is asked first
    bool LongClickLocked = false;

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override {}

    bool CheckPosition(Engine::Vec3 clickPosition) const;
    bool CanShowImprovementWindow(Engine::Vec3 pointPosition) const;
    // `OnLongPointDown` and `OnPointClick` return whether the item takes the touch.
    bool OnLongPointDown(Engine::Vec3 pointPosition);
    bool OnPointClick(Engine::Vec3 pointPosition);

    static void Describe(Engine::Fields<RoomItemTapListener>& f);

private:
    Engine::Ref<RoomItemController> _roomItemController;
    std::vector<Engine::Ref<RoomItemPunchEffect>> _roomItemPunchEffects;
    std::vector<Engine::Ref<RoomClickAnimation>> _roomClickAnimations;
    std::vector<Engine::Ref<Engine::Collider>> _colliders;
    bool _canPlayAnimation = true;
};

// A `TapProvider` must stand on the same object as the room's `CameraScrollController`, because only one
// object is told when a drag starts.
class TapProvider final : public BaseRoomComponent,
                          public Engine::TakesPresses,
                          public Engine::TakesReleases,
                          public Engine::TakesClicks,
                          public Engine::TakesDragStarts,
                          public Engine::TakesDragEnds {
public:
    static constexpr float LongPressStart = 0.2f, LongPress = 1.2f;  // seconds

    Engine::Ref<Engine::Object> ListenersRoot;
    // Both events pass the point at which the press began, in world units.
    Tarvik::EventBus<Engine::Vec3> PointerUpEventBus, LongPointStartedEventBus;
    // Fired by a short tap on an item whose look can be changed with a long press; also passes the item's priority.
    Tarvik::EventBus<Engine::Vec3, int32_t> ChangeableClickedEventBus;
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
    float _pressedTime = -1;  // below 0: no press is being timed
    bool _isDragging = false;
    bool _isShowingLongPressAnim = false;
};

}  // namespace Zadodir
