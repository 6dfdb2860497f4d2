// The picture that is seen over the kitchen's counter. KitchenBackSnapshot takes it before the level, and
// KitchenBack shows it.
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

// Shows the picture that KitchenBackSnapshot has taken, or hides its object if there is none.
class KitchenBack final : public BaseKitchenComponent {
public:
    // Hides the part of the picture above the parent object. Drawn only if the camera sees that part.
    Engine::Ref<Engine::Object> Covers;

    static void Describe(Engine::Fields<KitchenBack>& f);
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    void HideCovered();
};

}  // namespace Zadodir
