#include "game/kitchen/views/KitchenBack.h"

#include "framework/events/EventManager.h"
#include "game/events/KitchenEvents.h"
#include "game/events/RoomEvents.h"
#include "game/ui/widgets/ImageWrapper.h"

namespace Zadodir {

using Tarvik::EventManager;

void KitchenBackSnapshot::Created() {
    Snapshot::Created();
    EventManager::Subscribe<KitchenBack_Snapshot>(this, &KitchenBackSnapshot::TakeScreenshot);
}

void KitchenBackSnapshot::TakeScreenshot(const KitchenBack_Snapshot&) {
    EventManager::Fire(Before_Snapshot{});  // whatever must not be seen there hides
    Snapshot::TakeScreenshot();
}

void KitchenBack::Init(KitchenStarter& starter) {
    Engine::Ref<ImageWrapper> image = Get<ImageWrapper>();
    if (starter.BackSprite && image)
        image->SetupSprite(starter.BackSprite, false);
    else
        Hide();
}

}  // namespace Zadodir
