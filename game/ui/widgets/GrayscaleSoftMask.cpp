#include "game/ui/widgets/GrayscaleSoftMask.h"

namespace Zadodir {

void GreyOut(Engine::Image& image, float amount) {
    std::shared_ptr<Engine::Material> grey;
    if (amount > 0) {
        grey = std::make_shared<Engine::Material>("grey");
        grey->SetFloat("_EffectAmount", amount);
    }
    image.SetMaterial(grey);
}

void GrayscaleSoftMask::Enabled() {
    static const auto grey = std::make_shared<const Engine::Material>("grey");
    RectMask::Enabled();
    for (const Engine::Ref<Engine::Image>& image :
         Owner().AllBelow<Engine::Image>(Engine::Inactive::Include)) {
        if (image->GetMaterial()) continue;  // it has a look of its own
        image->SetMaterial(grey);
        _greyed.push_back(image);
    }
}

void GrayscaleSoftMask::Disabled() {
    for (const Engine::Ref<Engine::Image>& image : _greyed)
        if (image) image->SetMaterial(nullptr);
    _greyed.clear();
    RectMask::Disabled();
}

}  // namespace Zadodir
