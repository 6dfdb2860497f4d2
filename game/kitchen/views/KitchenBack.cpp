#include "game/kitchen/views/KitchenBack.h"

#include "engine/object/Scene.h"
#include "framework/events/EventManager.h"
#include "game/core/camera/CameraScrollController.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/ui/widgets/ImageWrapper.h"

namespace Zadodir {

using Tarvik::EventManager;

void KitchenBackSnapshot::Created() {
    Snapshot::Created();
    EventManager::Subscribe<KitchenBack_Snapshot>(this, &KitchenBackSnapshot::TakeScreenshot);
}

void KitchenBackSnapshot::TakeScreenshot(const KitchenBack_Snapshot&) {
    StayWithinRoom();
    EventManager::Fire(Before_Snapshot{});  // objects that don't belong in the picture hide now
    Snapshot::TakeScreenshot();
}

// Keeps the snapshot's camera within the room, as its picture can be wider than what the player sees.
void KitchenBackSnapshot::StayWithinRoom() {
    const Engine::Ref<CameraScrollController> scroll =
        Engine::Scenes::Current().Get<CameraScrollController>();
    const Engine::Ref<Engine::Camera> camera = Get<Engine::Camera>();
    if (!scroll || !scroll->Content || !camera || !Owner().Parent()) return;
    const float height = camera->Size * 2;
    const Engine::Vec2 seen{height * PreviewWidth() / PreviewHeight(), height};
    const Engine::Vec2 room = scroll->Content->Size() - seen, middle = scroll->Content->Position().XY();
    const auto within = [](float place, float center, float free) {
        return std::clamp(place, center - std::max(free, 0.f) / 2, center + std::max(free, 0.f) / 2);
    };
    const Engine::Vec3 place = Owner().Parent()->Position();
    Owner().SetPosition({within(place.X, middle.X, room.X), within(place.Y, middle.Y, room.Y), place.Z});
}

void KitchenBack::Describe(Engine::Fields<KitchenBack>& f) {
    f.Value("Covers", &KitchenBack::Covers);
}

void KitchenBack::Init(KitchenStarter& starter) {
    Engine::Ref<ImageWrapper> image = Get<ImageWrapper>();
    if (!starter.BackSprite || !image) return Hide();
    image->SetupSprite(starter.BackSprite, false);
    if (!Covers) return;
    EventManager::Subscribe<Camera_HasChanged>(this, &KitchenBack::HideCovered);
    HideCovered();
}

void KitchenBack::HideCovered() {
    const Engine::Ref<Engine::Camera> camera = Engine::Camera::Main();
    const Engine::Ref<Engine::Object> opening = Owner().Parent();
    if (!Covers || !camera || !opening) return;
    const float top = opening->ToWorld().Point({0, opening->LocalRect().Top()}).Y;
    Covers->SetActive(camera->WorldRect().Top() > top + 1);
}

}  // namespace Zadodir
