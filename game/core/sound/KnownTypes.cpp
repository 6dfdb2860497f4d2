// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/core/sound/AtmosphereSoundPlayer.h"
#include "game/core/sound/AudioSettings.h"
#include "game/core/sound/AudioSourceWrapper.h"
#include "game/core/sound/SkeletonAnimationSoundPlayer.h"
#include "game/core/sound/SoundManager.h"

namespace Zadodir {

void RegisterSoundTypes() {
    ADD_TYPES(SoundManager, AudioSettings, AudioSourceWrapper, AtmosphereAudioSourceWrapper,
              AtmosphereSoundPlayer, SkeletonAnimationSoundPlayer);
}

}  // namespace Zadodir
