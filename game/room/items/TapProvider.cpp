/*
 * Turns touches on the room into taps and long presses on its items. `PointerPressed` notes the
 * time and place, `Step` measures how long the press lasts, and `PointerReleased` ends it. The
 * listeners are asked in order of priority, and the first one to take a touch ends the search. A
 * tap plays the item's effects; a long press opens the window for choosing its look.
 */
#include "game/room/items/TapProvider.h"

#include "engine/input/Collider.h"
#include "engine/object/Object.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/core/sound/SoundHelper.h"
#include "game/messages/WindowEvents.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/room/items/RoomItemAnimations.h"
#include "game/room/items/RoomItemController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Inactive;
using Engine::Ref;
using Engine::Vec3;
using Tarvik::Log;

// ---- RoomItemTapListener -----------------------------------------------------------------------------

void RoomItemTapListener::Describe(Engine::Fields<RoomItemTapListener>& f) {
    f.Value("priority", &RoomItemTapListener::Priority);
}

// The lists are collected once, so they include inactive objects that may be switched on later.
// Effects that don't play on a click are removed here, which lets `OnPointClick` play the whole
// list.
void RoomItemTapListener::Init(RoomStarter&) {
    _roomItemController = Get<RoomItemController>();
    _roomItemPunchEffects = Owner().AllBelow<RoomItemPunchEffect>(Inactive::Include);
    std::erase_if(_roomItemPunchEffects, [](auto& effect) { return !effect->PlayOnClick; });
    _roomClickAnimations = Owner().AllBelow<RoomClickAnimation>(Inactive::Include);
    _colliders = Owner().AllBelow<Engine::Collider>(Inactive::Include);
}

// Without colliders no point is inside, so the item can't be touched; the error names the
// improvement concerned.
bool RoomItemTapListener::CheckPosition(Vec3 clickPosition) const {
    if (_colliders.empty())
        Log::TraceError(GameLogTag::Behaviour,
                        "There is no collider2D on " + _roomItemController->Improvement);
    return std::ranges::any_of(_colliders, [&](auto& shape) { return shape->Contains(clickPosition); });
}

// Only asks and changes nothing, so `TapProvider` can also use it to announce a long press. The
// item must be opened and have at least two variants, since a single one leaves no choice.
bool RoomItemTapListener::CanShowImprovementWindow(Vec3 pointPosition) const {
    const auto manager = ImprovementManager::Instance();
    if (!manager || !CheckPosition(pointPosition)) return false;
    const std::string& improvement = _roomItemController->Improvement;
    if (!manager->IsImprovementOpened(improvement)) return false;
    const auto info = manager->GetImprovementInfo(improvement);
    return info && info->ImprovementVariants.size() > 1 && manager->CanShowImprovementWindow();
}

bool RoomItemTapListener::OnLongPointDown(Vec3 pointPosition) {
    if (!CanShowImprovementWindow(pointPosition)) return false;
    ImprovementManager::Instance()->ShowImprovementWindow(_roomItemController->Improvement);
    // The click that may follow the release of this press should not play the item's effects.
    _canPlayAnimation = false;
    return true;
}

bool RoomItemTapListener::OnPointClick(Vec3 pointPosition) {
    const auto manager = ImprovementManager::Instance();
    if (!manager || !CheckPosition(pointPosition) ||
        !manager->IsImprovementOpened(_roomItemController->Improvement))
        return false;
    // Reads the flag and sets it again, so a long press silences one click only. The click still
    // counts as taken, and items below aren't asked.
    if (std::exchange(_canPlayAnimation, true)) {
        for (const auto& effect : _roomItemPunchEffects) effect->Play();
        for (const auto& animation : _roomClickAnimations) animation->Play();
    }
    // The lists include inactive objects, so the sound needs at least one effect or animation
    // whose object is active.
    const auto isSeen = [](auto& effect) { return effect->Owner().IsActive(); };
    if (std::ranges::any_of(_roomItemPunchEffects, isSeen) ||
        std::ranges::any_of(_roomClickAnimations, isSeen))
        SoundHelper::PlaySound(OnTapSound);
    return true;
}

// ---- The finger --------------------------------------------------------------------------------------

void TapProvider::Describe(Engine::Fields<TapProvider>& f) {
    f.Value("ListenersRoot", &TapProvider::ListenersRoot);
}

void TapProvider::Init(RoomStarter&) {
    // Without the root the list stays empty, and touches reach no item.
    if (!ListenersRoot) return Log::TraceError(GameLogTag::Room, "TapProvider.Init: Listeners Root ");
    // Listeners of equal priority keep the order in which they were found.
    _listeners = ListenersRoot->AllBelow<RoomItemTapListener>(Inactive::Include);
    std::stable_sort(_listeners.begin(), _listeners.end(),
                     [](auto& a, auto& b) { return a->Priority > b->Priority; });
}

static Vec3 InWorld(const Engine::Pointer& pointer) {
    const Ref<DefaultCamera> camera = DefaultCamera::Instance();
    return camera ? camera->Camera()->ScreenToWorld(pointer.Position) : Vec3();
}

void TapProvider::PointerPressed(const Engine::Pointer& pointer) {
    Tarvik::EventManager::Fire(ScrollStop{});
    _startMousePos = InWorld(pointer);
    const bool isSecondFinger = _pressedTime >= 0;  // a second finger zooms the room
    // The second press clears the time instead of restarting it, so zooming never turns into a
    // long press.
    _pressedTime = isSecondFinger ? -1 : Engine::Clock::Current().Now();
}

// For a press at 10.0 s, nothing happens at 10.1, the start is announced from 10.2 and the window
// is requested from 11.2. An open window cancels the press.
void TapProvider::Step() {
    if (_pressedTime < 0 || _isDragging) return;
    if (WindowManager::Exists() && WindowManager::Current().HasWindows()) {
        _pressedTime = -1;
        return;
    }
    const float held = Engine::Clock::Current().Now() - _pressedTime;
    // The flag is set even if no item takes the press, so the listeners are asked once per press
    // and not on every step. `PointerReleased` clears it.
    if (held >= LongPressStart && !std::exchange(_isShowingLongPressAnim, true)) {
        const auto takes = [this](auto& listener) {
            return listener && !listener->LongClickLocked &&
                   listener->CanShowImprovementWindow(_startMousePos);
        };
        if (std::ranges::any_of(_listeners, takes)) LongPointStartedEventBus.Fire(_startMousePos);
    }
    if (held < LongPress) return;
    // Cleared before the loop, which may return early; otherwise the next step would try the same
    // press again.
    _pressedTime = -1;
    for (const Ref<RoomItemTapListener>& listener : _listeners)
        if (listener && !listener->LongClickLocked && listener->OnLongPointDown(_startMousePos)) return;
}

// Fires after every release, short or long, so whatever began with `LongPointStartedEventBus` can
// end here.
void TapProvider::PointerReleased(const Engine::Pointer&) {
    _pressedTime = -1;
    _isShowingLongPressAnim = false;
    PointerUpEventBus.Fire(_startMousePos);
}

// Uses the place of the click, not the start of the press. A listener with `LongClickLocked` still
// takes the tap and plays its effects; only the event about a changeable look is left out.
void TapProvider::PointerClicked(const Engine::Pointer& pointer) {
    const Vec3 place = InWorld(pointer);
    for (const Ref<RoomItemTapListener>& listener : _listeners) {
        if (!listener || !listener->OnPointClick(place)) continue;
        if (!listener->LongClickLocked && listener->CanShowImprovementWindow(place))
            ChangeableClickedEventBus.Fire(place, listener->Priority);
        return;
    }
}

// While this is set, `Step` doesn't time the press, so scrolling the room opens no window.
void TapProvider::DragStarted(const Engine::Pointer&) {
    _isDragging = true;
    BeginDragEventBus.Fire();
}
void TapProvider::DragEnded(const Engine::Pointer&) {
    _isDragging = false;
}

}  // namespace Zadodir
