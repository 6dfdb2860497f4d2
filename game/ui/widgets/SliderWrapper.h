// Wrapper for a slider that serves as a bar, such as a guest's patience or the progress of an event.
#pragma once

#include "engine/ui/Slider.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Zadodir {

class SliderWrapper : public BaseWrapper<Engine::Slider> {
public:
    Engine::Ref<Engine::Slider> Slider() const { return Value(); }
};

}  // namespace Zadodir
