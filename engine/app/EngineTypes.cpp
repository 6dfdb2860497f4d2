#include "engine/app/EngineTypes.h"

#include "engine/assets/AssetFiles.h"
#include "engine/audio/AudioSource.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectMask.h"

namespace Engine {

void RegisterEngineTypes() {
    RegisterWrittenAssets();

    Types::Add<AudioSource>("AudioSource");
    Types::Add<Camera>("Camera");
    Types::Add<SpriteRenderer>("SpriteRenderer");
    Types::Add<Canvas>("Canvas");
    Types::Add<CanvasGroup>("CanvasGroup");
    Types::Add<RectMask>("RectMask");
}

}  // namespace Engine
