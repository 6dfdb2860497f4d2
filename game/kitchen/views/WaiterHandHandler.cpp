#include "game/kitchen/views/WaiterHandHandler.h"

#include "engine/skeleton/Skeleton.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Ref;

void WaiterHandHandler::Describe(Engine::Fields<WaiterHandHandler>& f) {
    f.Value("animation", &WaiterHandHandler::SkeletalAnimationName);
    f.Value("loop", &WaiterHandHandler::LoopAnimation);
    f.Value("hide_on_end", &WaiterHandHandler::HideAnimationOnEnd);
}

void WaiterHandHandler::Init() {
    Ref<UiSkeletonWrapper> hand = Get<UiSkeletonWrapper>();
    if (!hand) return;
    hand->Show();
    hand->SetupAnimation(SkeletalAnimationName, LoopAnimation);
    hand->RewindToStartFrame();
    _motion.Hold(hand->Animation());
    if (HideAnimationOnEnd) hand->OnCompleteAnimation.Subscribe(this, &WaiterHandHandler::Reset);
}

void WaiterHandHandler::Reset() {
    Ref<UiSkeletonWrapper> hand = Get<UiSkeletonWrapper>();
    if (!hand) return;
    hand->OnCompleteAnimation.Unsubscribe(this, &WaiterHandHandler::Reset);
    hand->ClearTracks();
    hand->Hide();
}

}  // namespace Zadodir
