// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/ui/widgets/AssetsHolder.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/CameraWrapper.h"
#include "game/ui/widgets/Effects.h"
#include "game/ui/widgets/GrayscaleSoftMask.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/ParticlesWrapper.h"
#include "game/ui/widgets/RestaurantPicture.h"
#include "game/ui/widgets/SliderWrapper.h"
#include "game/ui/widgets/SpriteWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/widgets/ToggleWrapper.h"

namespace Zadodir {

void RegisterUiWidgetsTypes() {
    ADD_TYPES(ButtonWrapper, ToggleWrapper, TextWrapper, AlphaAnimationTextWrapper, ImageWrapper,
              AlphaAnimationImageWrapper, SpriteWrapper, SliderWrapper, ParticlesWrapper, CameraWrapper,
              SceneSkeletonWrapper, UiSkeletonWrapper, UiSkeletonPlainWrapper, GrayscaleSoftMask,
              ItemPunchEffect, PopUpEffect, ConstantRotation, FlareAnimationView, FadeImage,
              CurrencyAssetsHolder, RestaurantPicture);
}

}  // namespace Zadodir
