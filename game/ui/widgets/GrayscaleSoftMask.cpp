#include "game/ui/widgets/GrayscaleSoftMask.h"

namespace Zadodir {

// With an `amount` of 1, black turns into the colour `_Shadow`.
static std::shared_ptr<const Engine::Material> Faded(float amount) {
    const auto faded = std::make_shared<Engine::Material>("grey");
    faded->SetFloat("_EffectAmount", amount);
    faded->SetVector("_Shadow", {0.32f, 0.28f, 0.56f});
    return faded;
}

void GreyOut(Engine::Image& image, float amount) {
    image.SetMaterial(amount > 0 ? Faded(amount) : nullptr);
}

void GrayscaleSoftMask::Enabled() {
    static const auto grey = Faded(1);
    RectMask::Enabled();
    for (const Engine::Ref<Engine::Image>& image :
         Owner().AllBelow<Engine::Image>(Engine::Inactive::Include)) {
        if (image->GetMaterial()) continue;  // keeps the image's special material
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
