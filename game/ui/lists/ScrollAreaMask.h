// Softens the upper and lower edges of a list where more rows follow, and shows arrows there.
#pragma once

#include "game/ui/widgets/BaseWrapper.h"

namespace Engine {
class Image;
class RectMask;
class ScrollView;
}  // namespace Engine

namespace Zadodir {

class RectMaskWrapper : public BaseWrapper<Engine::RectMask> {
public:
    Engine::Ref<Engine::RectMask> Mask() const;
};

class ScrollAreaMask : public Engine::Component {
public:
    Engine::Ref<Engine::ScrollView> ScrollArea;
    Engine::Ref<RectMaskWrapper> Mask;
    float MaxPadding = 0;          // how far a soft edge can move into the view
    float ChangePaddingSpeed = 1;  // how far an edge moves for each scrolled unit
    Engine::Ref<Engine::Image> UpArrow, DownArrow;
    // An arrow fades in while its edge moves from the first value to the second.
    float MinArrowAppearPadding = 0, MaxArrowAppearPadding = 0;

    // Updates the mask at once, without waiting for LateStep.
    void Init();
    void AdjustMask(float scrollNormalizedPosition);

    static void Describe(Engine::Fields<ScrollAreaMask>& f);

    void LateStep() override;

private:
    float HiddenHeight() const;
    void OnScrollAreaValueChanged(Engine::Vec2 position) { AdjustMask(position.Y); }

    std::optional<float> _softness;  // the softness that the template gives the mask
    float _initialSoftness = 0;      // the current softness: 0 when all rows fit into the view
    float _scrollDelta = NAN;        // how much taller the content is than the view
};

}  // namespace Zadodir
