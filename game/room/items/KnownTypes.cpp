// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/room/RoomSnapshot.h"
#include "game/room/items/ImprovementPointer.h"
#include "game/room/items/LockController.h"
#include "game/room/items/RoomItemAnimations.h"
#include "game/room/items/RoomItemController.h"
#include "game/room/items/RoomItemViews.h"
#include "game/room/items/TapProvider.h"

namespace Zadodir {

void RegisterRoomItemsTypes() {
    ADD_TYPES(ImprovementChangeHint, ImprovementChangeTapAnimation, ImprovementPointer, LockController,
              OtherImprovementsSetModifier, OtherImprovementsVariantsSetModifier, RoomClickAnimation,
              RoomItemArrival, RoomItemAnimationSkinView, RoomItemAnimationView, RoomItemController,
              RoomItemMultiTransformView, RoomItemPunchEffect, RoomItemTapListener, RoomItemTransformView,
              RoomItemViewDefault, RoomItemViewDefaultSpriteOnly, RoomItemSkeletalTransformView,
              RoomItemViewSprite, RoomSnapshot, SkeletalAppearAnimation, TapProvider);
}

}  // namespace Zadodir
