// Bends its object's text along a curve: each letter is raised to the curve and turned by its slope.
#pragma once

#include "engine/core/Curve.h"
#include "engine/object/Component.h"

namespace Engine {
class Text;
}

namespace Zadodir {

class WarpedText : public Engine::Component {
public:
    // An arch from -1 to 1, with a height of 1.
    Engine::Curve VertexCurve{{{0, 1, 0, 0}, {-1, 0, 0, 0}, {1, 0, 0, 0}}};
    float xScale = 200;  // units of the text for one unit of the curve
    float yScale = 70;

    Engine::Ref<Engine::Text> TextComponent() const;
    void SetupWarpText();  // bends the text anew at the next LateStep
    void ForceUpdate();

    static void Describe(Engine::Fields<WarpedText>& f);

    void Enabled() override { ForceUpdate(); }
    void LateStep() override { Warp(); }

private:
    void Warp();

    float _oldXScale = 0, _oldYScale = 0;
    mutable Engine::Ref<Engine::Text> _textComponent;
};

}  // namespace Zadodir
