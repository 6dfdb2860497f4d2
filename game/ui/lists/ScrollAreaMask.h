// Softens the upper and lower edge of a list where there is more to see, and shows arrows there.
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
    float MaxPadding = 0;          // how far an edge may move in beyond its softness
    float ChangePaddingSpeed = 1;  // for each unit that was scrolled
    Engine::Ref<Engine::Image> UpArrow, DownArrow;
    // While an edge moves from the first to the second, its arrow fades in.
    float MinArrowAppearPadding = 0, MaxArrowAppearPadding = 0;

    // Shows at once how long the list is now. By itself it does so with the next frame.
    void Init();
    void AdjustMask(float scrollNormalizedPosition);

    static void Describe(Engine::Fields<ScrollAreaMask>& f);

    void LateStep() override;

private:
    float HiddenHeight() const;
    void OnScrollAreaValueChanged(Engine::Vec2 position) { AdjustMask(position.Y); }

    std::optional<float> _softness;  // of the mask's file
    float _initialSoftness = 0;      // of its edges now: none when everything fits
    float _scrollDelta = NAN;        // how much higher the content is than its window
};

}  // namespace Zadodir
