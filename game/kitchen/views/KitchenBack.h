// The picture behind a kitchen's counter. KitchenBackSnapshot takes it before the level, and KitchenBack
// shows it.
#pragma once

#include "game/core/camera/Snapshot.h"
#include "game/kitchen/KitchenStarter.h"

namespace Zadodir {

struct KitchenBack_Snapshot;

// Takes a picture of its scene when the player leaves it for a kitchen.
class KitchenBackSnapshot : public Snapshot {
public:
    int PreviewWidth() const override { return 1663; }
    int PreviewHeight() const override { return 768; }

    virtual void TakeScreenshot(const KitchenBack_Snapshot& request);

    void Created() override;

private:
    void StayWithinRoom();
};

// Hides itself if there is no picture.
class KitchenBack final : public BaseKitchenComponent {
public:
    // An object behind the picture, such as a wall. It is hidden while the camera sees nothing above the
    // picture.
    Engine::Ref<Engine::Object> Covers;

    static void Describe(Engine::Fields<KitchenBack>& f);
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    void HideCovered();
};

}  // namespace Zadodir
