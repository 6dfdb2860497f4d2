// Blurs its camera's picture when Window_ShowBlur asks for it, as behind most windows.
#pragma once

#include "engine/core/Math.h"
#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

struct Window_ShowBlur;

class ScreenBlurController final : public Engine::Component {
public:
    Engine::Color AdditiveColor = Engine::Color::Clear();
    Engine::Color Tint;

    static void Describe(Engine::Fields<ScreenBlurController>& f);

    void Started() override;

private:
    void OnShowBlur(const Window_ShowBlur& e);

    float Strength() const;
    void SetStrength(float strength);
    Engine::Color PictureTint() const;
    void SetPictureTint(Engine::Color tint);
    float AddedAlpha() const;
    void SetAddedAlpha(float alpha);

    Engine::OwnedSequence _seq;
};

}  // namespace Zadodir
