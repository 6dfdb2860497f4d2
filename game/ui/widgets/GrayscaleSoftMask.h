// Shows the pictures inside its rectangle without their colours, with soft edges if wanted.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"

namespace Zadodir {

class GrayscaleSoftMask : public Engine::RectMask {
public:
    void Enabled() override;  // greys what is there then
    void Disabled() override;

private:
    std::vector<Engine::Ref<Engine::Image>> _greyed;
};

}  // namespace Zadodir
