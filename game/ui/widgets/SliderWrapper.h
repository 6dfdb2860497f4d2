// Wrapper for a slider or bar.
#pragma once

#include "engine/ui/Slider.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Zadodir {

class SliderWrapper : public BaseWrapper<Engine::Slider> {
public:
    Engine::Ref<Engine::Slider> Slider() const { return Value(); }
};

}  // namespace Zadodir
