// Changes the sorting layer and order of an animation at certain times.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Type.h"

namespace Zadodir {

class BaseAnimationWrapper;

struct LayerOrderAnimationTimeDepended {
    struct SettingsInfo {
        float Time = 0;  // the animation's own time, in seconds
        std::string Layer;
        int32_t Order = 0;

        bool IsEmpty() const { return Layer.empty(); }
        static void Describe(Engine::Fields<SettingsInfo>& f);
    };
    std::vector<SettingsInfo> Settings;  // the last entry whose time has come applies

    void TryFindAndSetupLayer(BaseAnimationWrapper& animation) const;  // must be called every frame
    static void Describe(Engine::Fields<LayerOrderAnimationTimeDepended>& f);
};

}  // namespace Zadodir
