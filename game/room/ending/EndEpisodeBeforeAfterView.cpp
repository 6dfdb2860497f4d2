/*
 * Builds a sequence that shows the locations of an episode one after another, first in their old
 * state, then in their new one. For each location it fades to white, takes a snapshot without the
 * items, lays that picture over the room and moves a mask towards its end point. The steps are put
 * together in advance but run later, and they share two lists: `_improvsToHideInScreenshot` and
 * `_improvsCountPerLocation` begin with the location being shown, and EndLocation removes its
 * share before the next one's turn.
 */
#include "game/room/ending/EndEpisodeBeforeAfterView.h"

#include "engine/graphics/Camera.h"
#include "engine/time/Task.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/WindowEvents.h"
#include "game/room/RoomSnapshot.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/room/tasks/TaskCompleteActionsManager.h"

namespace Zadodir {

using Engine::Ref;
using Engine::Vec2;
using Engine::Vec3;
using Tarvik::Contains;
using Tarvik::EventManager;
using Self = EndEpisodeBeforeAfterView;

void Self::Describe(Engine::Fields<Self>& f) {
    PARTS(f, CameraPreImage, PreImageMask, CameraMaskHandler, MaskEndPoint, WhiteBack);
}

Vec2 Self::MaskInitPosition() {
    // Read before this sequence moves the mask, and then kept, so that each location can start
    // from the same place.
    if (!_maskInitPosition) _maskInitPosition = CameraMaskHandler->AnchoredPosition();
    return *_maskInitPosition;
}

void Self::Show() {
    Owner().SetActive(true);
    _subscriptions.When<Before_Snapshot>(this, &Self::OnBeforeSnapshot);
    _subscriptions.When<After_Snapshot>(this, &Self::OnAfterSnapshot);
    WhiteBack->Show();
    WhiteBack->SetColor({1, 1, 1, 0});
    CameraMaskHandler->SetActive(false);
    // The window may be scaled to the screen, and the room may be zoomed; the picture's scale makes up for
    // both.
    if (_preImageInitialScale == Vec3()) _preImageInitialScale = CameraPreImage->Owner().LocalScale();
    // The initial scale is kept from the first call, so that repeated shows don't multiply the
    // factor up. With a zoom of 1.5 and a window scale of 0.5, the picture is scaled by 3.
    const Vec3 scale = _preImageInitialScale * (_cameraZoom / Owner().Scale().X);
    CameraPreImage->Owner().SetLocalScale({scale.X, scale.Y, 1});
    CameraPreImage->Owner().SetActive(false);
}

void Self::Hide() {
    _subscriptions.End();
    Owner().SetActive(false);
}

void Self::OnBeforeSnapshot() {
    // Takes the white off for the snapshot; OnAfterSnapshot puts it back in full, to cover the
    // room until the fade down.
    WhiteBack->SetColor({1, 1, 1, 0});
}
void Self::OnAfterSnapshot() {
    WhiteBack->SetColor(Engine::Color::White());
    _hasPicture = true;
}

// ---- The sequence ------------------------------------------------------------------------------------

Engine::Sequence Self::GetBeforeAfterSequence(RoomCompleteController& controller) {
    TweenHelper::ReplaceSequence(this, _seq);
    // Show runs as a step of the sequence, so it already finds the `_cameraZoom` that is worked
    // out further down.
    _seq.Call({this, &Self::Show});
    const Ref<ImprovementManager> room = ImprovementManager::Instance();
    if (!room) return _seq;

    const Ref<Engine::Camera> pictures = controller.RoomSnapshot->Get<Engine::Camera>();
    _cameraZoom = pictures ? pictures->Size / controller.MainCamera->Size : 1;
    _improvsToHideInScreenshot.clear();
    _improvsCountPerLocation.clear();
    for (const EpisodeLocation& location : controller.EpisodeLocations) {
        const ImprovementInfos things = room->GetImprovementsByLocation(location.LocationName);
        _improvsToHideInScreenshot.insert(_improvsToHideInScreenshot.end(), things.begin(), things.end());
        _improvsCountPerLocation.push_back(things.size());
    }
    // Must come before AddLocation, which measures the mask's way from its current place while the
    // sequence is being built.
    CameraMaskHandler->SetAnchoredPosition(MaskInitPosition());
    for (const EpisodeLocation& location : controller.EpisodeLocations) AddLocation(controller, location);
    return _seq;
}

void Self::AddLocation(RoomCompleteController& controller, const EpisodeLocation& location) {
    const Vec3 end = MaskEndPoint->Position();
    const float way = std::abs(end.X - CameraMaskHandler->Position().X);
    const Ref<RoomCompleteController> room = &controller;
    _seq.Append(FadeTo(WhiteBack->Image(), 1, FadeUpDuration))
        .Wait(0.1f)
        .Call({this,
               [this, room, location] {
                   CameraMaskHandler->SetActive(true);
                   MakeScreenshot(*room, location);
               }})
        .Wait(0.2f)
        .Call({this, [this, name = location.LocationName] { ShowPreImage(name, true); }})
        .Wait(0.1f)
        .Append(FadeTo(WhiteBack->Image(), 0, FadeDownDuration))
        .Wait(0.35f)
        .Append(MoveTo(CameraMaskHandler, end, way / MaskMoveSpeed));
    // Overlaps the end of the mask's move: with 6 seconds built so far, the late items start at
    // 5.3.
    _seq.Insert(_seq.Duration() - 0.7f, AddLocationAppearAnimations(location.LocationName));
    _seq.Call({this, &Self::EndLocation});
}

void Self::MakeScreenshot(RoomCompleteController& controller, const EpisodeLocation& location) {
    CameraMaskHandler->SetAnchoredPosition(MaskInitPosition());
    // Cleared before the events are fired, so that it can't wipe out the mark that OnAfterSnapshot
    // sets.
    _hasPicture = false;
    // The scroll goes first, because the snapshot request below reads the main camera's position.
    EventManager::Fire(ScrollMoveTo{location.CameraPosition.X, location.CameraPosition.Y, true});
    EventManager::Fire(
        RoomEndLevel_Snapshot{controller.MainCamera->Owner().Position(), _improvsToHideInScreenshot});
}

// Covers the location with the picture that shows it unfinished. Behind the picture, the location's items
// have their new look, except for those with `HideOnEnd`.
void Self::ShowPreImage(const std::string& location, bool canWait) {
    if (!_seq.IsAlive()) return;  // the show has ended meanwhile
    // The second call passes false, so it waits once at most; after that, whatever
    // Snapshot::CurrentSprite holds is used.
    if (!_hasPicture && canWait) {
        // The picture may be ready only in the next frame.
        Engine::Tasks::Current().CallAfter(this, 0,
                                           {this, [this, location] { ShowPreImage(location, false); }});
        return;
    }
    CameraPreImage->SetupSprite(Snapshot::CurrentSprite, true);
    CameraPreImage->Owner().SetActive(Snapshot::CurrentSprite != nullptr);
    // A copy, because EndLocation's counts refer to the full list. Items of later locations stay
    // in the copy along with this location's late ones.
    ImprovementInfos away = _improvsToHideInScreenshot;
    std::erase_if(away,
                  [&](const auto& thing) { return thing->LocationName == location && !thing->HideOnEnd; });
    EventManager::Fire(RoomItems_Default{away});
}

static void SetUp(const ImprovementItemState& thing) {
    EventManager::Fire(Improvement_SetupImprovement{thing.Name, thing.SelectedVariant, false});
}

// Items with `HideOnEnd` appear one by one.
Engine::Sequence Self::AddLocationAppearAnimations(const std::string& location) {
    const Engine::Sequence things = TweenHelper::CreateSequence(this);
    const Ref<ImprovementManager> room = ImprovementManager::Instance();
    const ImprovementRestaurantState* state = room->GetCurRestaurantState();
    if (!state) return things;
    const std::vector<std::string> late = room->GetImprovementsToHide();
    for (const ImprovementItemState& thing : state->ImprovementItems) {
        const ImprovementManager::Info info = room->GetImprovementInfo(thing.Name);
        // Three late items appear 0, 0.4 and 0.8 seconds into this sequence. The lambda keeps a
        // copy of `thing`, as the state may change before it runs.
        if (info && info->LocationName == location && Contains(late, thing.Name))
            things.Call({this, [thing] { SetUp(thing); }}).Wait(0.4f);
    }
    return things;
}

void Self::EndLocation() {
    // Relies on one count for each added location. With locations of 3 and 2 items, 5 items and
    // {3, 2} become 2 items and {2}, so the next snapshot no longer hides this location's items.
    const size_t count = _improvsCountPerLocation.front();
    _improvsCountPerLocation.erase(_improvsCountPerLocation.begin());
    _improvsToHideInScreenshot.erase(_improvsToHideInScreenshot.begin(),
                                     _improvsToHideInScreenshot.begin() + static_cast<ptrdiff_t>(count));
    CameraMaskHandler->SetActive(false);
    CameraPreImage->Owner().SetActive(false);
}

void Self::ShowAllImprovements() {
    const Ref<ImprovementManager> room = ImprovementManager::Instance();
    const ImprovementRestaurantState* state = room ? room->GetCurRestaurantState() : nullptr;
    if (!state) return;
    // Copied, because handlers of the events that SetUp fires may change the state's list during
    // the loop.
    const std::vector<ImprovementItemState> things = state->ImprovementItems;
    for (const ImprovementItemState& thing : things) SetUp(thing);
}

// ---- The curtain -------------------------------------------------------------------------------------

void Self::MoveMask() {
    const Engine::Object& mask = PreImageMask->Owner();
    // With the mask's left side at -400 and the handler at -100 in the mask's own space, the left
    // padding is 300. A handler to the left of the mask would give a negative value, which becomes
    // 0.
    const float edge = mask.PointFromWorld(CameraMaskHandler->Position()).X - mask.LocalRect().Left();
    PreImageMask->SetPadding({std::max(edge, 0.f), 0, 0, 0});
}

}  // namespace Zadodir
