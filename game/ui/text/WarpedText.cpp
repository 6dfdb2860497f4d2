/*
 * Raises and turns the letters of a text by changing their corners. Warp runs at each LateStep but
 * does its work only after a change; ForceUpdate marks the text as changed and warps it at once.
 */
#include "game/ui/text/WarpedText.h"

#include "engine/text/Text.h"

namespace Zadodir {

using namespace Engine;

void WarpedText::Describe(Fields<WarpedText>& f) {
    f.Value("curve", &WarpedText::VertexCurve);
    f.Value("x_scale", &WarpedText::xScale);
    f.Value("y_scale", &WarpedText::yScale);
}

Ref<Text> WarpedText::TextComponent() const {
    if (!_textComponent) _textComponent = Get<Text>();
    return _textComponent;
}

void WarpedText::SetupWarpText() {
    if (TextComponent()) TextComponent()->SetHasChanged();
}

void WarpedText::ForceUpdate() {
    SetupWarpText();
    Warp();
}

void WarpedText::Warp() {
    constexpr float Step = 0.1f;  // the distance in the text over which the curve's slope is measured
    Ref<Text> text = TextComponent();
    if (!text) return;
    // A new VertexCurve is not noticed here, so call SetupWarpText or ForceUpdate after changing
    // it.
    if (!text->HasChanged() && xScale == _oldXScale && yScale == _oldYScale) return;
    _oldXScale = xScale, _oldYScale = yScale;

    for (TextCharacter& letter : text->Rebuild()) {
        if (!letter.IsVisible) continue;
        const Vec2 middle = (letter.Corners[0] + letter.Corners[2]) / 2;
        // With the default curve and scales, x = 0 is raised by 70 and x = 200 by 0.
        const auto heightAt = [&](float x) { return VertexCurve.At(x / xScale) * yScale; };
        const float height = heightAt(middle.X);
        // Measured evenly on both sides of the middle; a rise of 0.1 over the step of 0.1 turns
        // the letter by 45 degrees.
        const float rise = heightAt(middle.X + Step / 2) - heightAt(middle.X - Step / 2);
        const float angle = std::atan2(rise, Step), sine = std::sin(angle), cosine = std::cos(angle);
        for (Vec2& corner : letter.Corners) {
            // The corner is turned around the letter's middle and only then raised, so the letter
            // keeps its shape.
            const Vec2 arm = corner - middle;
            corner = {middle.X + arm.X * cosine - arm.Y * sine,
                      middle.Y + arm.X * sine + arm.Y * cosine + height};
        }
    }
    text->ShowMovedCorners();
}

}  // namespace Zadodir
