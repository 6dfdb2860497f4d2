#include "engine/app/EngineTypes.h"

#include "engine/assets/AssetFiles.h"
#include "engine/audio/AudioSource.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectMask.h"

namespace Engine {

void RegisterEngineTypes() {
    RegisterWrittenAssets();

    Types::Add<AudioSource>("AudioSource");
    Types::Add<Canvas>("Canvas");
    Types::Add<CanvasGroup>("CanvasGroup");
    Types::Add<RectMask>("RectMask");
}

}  // namespace Engine
