// Puts an animation in front of other things, or behind them, from certain moments of it on.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Type.h"

namespace Zadodir {

class BaseAnimationWrapper;

struct LayerOrderAnimationTimeDepended {
    struct SettingsInfo {
        float Time = 0;  // seconds of the animation
        std::string Layer;
        int32_t Order = 0;

        bool IsEmpty() const { return Layer.empty(); }
        static void Describe(Engine::Fields<SettingsInfo>& f);
    };
    std::vector<SettingsInfo> Settings;  // the last one whose time has come counts

    void TryFindAndSetupLayer(BaseAnimationWrapper& animation) const;  // in every frame
    static void Describe(Engine::Fields<LayerOrderAnimationTimeDepended>& f);
};

}  // namespace Zadodir
