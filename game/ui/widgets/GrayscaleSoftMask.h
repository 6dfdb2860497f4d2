// Turns images grey.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"

namespace Zadodir {

// An amount of 0 leaves the full colours, 1 leaves none. Only this image changes, not others with the same sprite.
void GreyOut(Engine::Image& image, float amount);

// Turns all images below its object grey, and can mask them with soft edges.
class GrayscaleSoftMask : public Engine::RectMask {
public:
    void Enabled() override;  // greys the images that are there now; images added later keep their colours
    void Disabled() override;

private:
    std::vector<Engine::Ref<Engine::Image>> _greyed;
};

}  // namespace Zadodir
