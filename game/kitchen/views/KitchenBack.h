// The restaurant behind the kitchen's counter: a picture that is taken in the scene before, and shown in the kitchen.
#pragma once

#include "game/core/camera/Snapshot.h"
#include "game/kitchen/KitchenStarter.h"

namespace Zadodir {

struct KitchenBack_Snapshot;

// Takes a picture of the scene in which a level is started, for KitchenBack.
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
