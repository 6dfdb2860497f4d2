// Takes the colours out of pictures.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"

namespace Zadodir {

// 0: its own colours, 1: none. No other picture gets greyer by that.
void GreyOut(Engine::Image& image, float amount);

// Greys all inside its rectangle, with soft edges if wanted.
class GrayscaleSoftMask : public Engine::RectMask {
public:
    void Enabled() override;  // greys what is there then
    void Disabled() override;

private:
    std::vector<Engine::Ref<Engine::Image>> _greyed;
};

}  // namespace Zadodir
