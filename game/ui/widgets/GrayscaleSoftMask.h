// Turns images grey: a single one, or those on an object and below it.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"

namespace Zadodir {

// With an `amount` of 0 the image has its own colours, with 1 it is grey.
void GreyOut(Engine::Image& image, float amount);

// A RectMask that also turns the images on its object and below it grey, except those with a material of
// their own.
class GrayscaleSoftMask : public Engine::RectMask {
public:
    void Enabled() override;  // greys the images that are there now; images added later keep their colours
    void Disabled() override;

private:
    std::vector<Engine::Ref<Engine::Image>> _greyed;
};

}  // namespace Zadodir
