// Turns images grey: a single one, or all below an object.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"

namespace Zadodir {

// With an `amount` of 0 the image keeps its colours, with 1 it is grey.
void GreyOut(Engine::Image& image, float amount);

// Turns the images below its object grey, except those with a material of their own, and masks all of them as
// a RectMask does.
class GrayscaleSoftMask : public Engine::RectMask {
public:
    void Enabled() override;  // greys the images that are there now; images added later keep their colours
    void Disabled() override;

private:
    std::vector<Engine::Ref<Engine::Image>> _greyed;
};

}  // namespace Zadodir
