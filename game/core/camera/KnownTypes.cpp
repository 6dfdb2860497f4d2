// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"

#include "framework/app/GraphicsOrderer.h"
#include "game/core/camera/AspectUtility.h"
#include "game/core/camera/CameraScroll.h"
#include "game/core/camera/CameraScrollController.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/core/camera/DoubleFingerZoom.h"

namespace Zadodir {

// Hands the camera components and the graphics-order classes to `ADD_TYPES` in one list. A further
// class needs its header included above as well as a place in the list.
void RegisterCameraTypes() {
    ADD_TYPES(DefaultCamera, AspectUtility, CameraScroll, CameraScrollController, DoubleFingerZoom,
              Tarvik::GraphicsOrderer, Tarvik::TopDownGraphicsOrderer, Tarvik::GraphicsStaticOrder);
}

}  // namespace Zadodir
