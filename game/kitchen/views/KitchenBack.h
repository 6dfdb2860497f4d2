// What is seen of the restaurant behind the counter: the last scene takes a picture, and the kitchen shows it.
#pragma once

#include "game/core/camera/Snapshot.h"
#include "game/kitchen/KitchenStarter.h"

namespace Zadodir {

struct KitchenBack_Snapshot;

// Lies in the scenes from which levels are started.
class KitchenBackSnapshot : public Snapshot {
public:
    int PreviewWidth() const override { return 1663; }
    int PreviewHeight() const override { return 768; }

    virtual void TakeScreenshot(const KitchenBack_Snapshot& request);

    void Created() override;

private:
    void StayWithinRoom();
};

// Lies on the kitchen's picture, and takes it away when there is nothing to show.
class KitchenBack final : public BaseKitchenComponent {
public:
    Engine::Ref<Engine::Object> Covers;  // is drawn only when the view reaches above the picture

    static void Describe(Engine::Fields<KitchenBack>& f);
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    void HideCovered();
};

}  // namespace Zadodir
