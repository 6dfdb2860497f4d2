// Darkens the screen except for up to two holes.
//
//     Dark  anchor=stretch  + Image color=#000b material=Spotlight  + HoleScreenView
#pragma once

#include "engine/graphics/Material.h"
#include "engine/ui/Image.h"
#include "game/tutorial/TutorialTypes.h"

namespace Zadodir {

struct HoleScreenState {
    HoleAnchor Anchor = HoleAnchor::Center;
    Engine::Vec2 Scale;             // X = 0: no hole; Y = 0: the same as X
    Engine::Vec2 AnchoredPosition;  // the hole's middle on the outermost canvas, measured from Anchor

    static void Describe(Engine::Fields<HoleScreenState>& f);
};

class HoleScreenView final : public Engine::Component {
public:
    static constexpr size_t MaxHolesCount = 2;
    static constexpr float HeightShare = 0.19f;  // a hole's height at scale 1, as a fraction of the image's
    // A long hole's corners have at most the radius of a round hole of this scale.
    static constexpr float LargestCorner = 0.75f;
    static constexpr std::string_view MainTextureName = "_MainTex";
    // Names the texture of each hole but the first.
    static constexpr std::string_view TextureNameFormat = "_Texture_{0}";

    std::vector<HoleScreenState> HoleScreens;

    // Cuts a hole round the target. If the target is absent, the hole has no size.
    HoleScreenState SetupHole(Engine::Ref<Engine::Object> target, Engine::Vec2 holeScale, Engine::Vec2 offset,
                              bool ignoreCanvasScale = false);
    HoleScreenState CreateHoleScreenState(Engine::Ref<Engine::Object> target, Engine::Vec2 holeScale,
                                          Engine::Vec2 offset);
    void ClearHoles();
    bool FollowTargets();  // moves the holes to their targets; true if anything has changed
    void UpdateHoleMaterial();
    void ResetTextureParams();

    // The hole's size, as a fraction of the image's width.
    static Engine::Vec2 GetHoleScale(Engine::Vec2 scale, float imageAspect);
    static Engine::Vec2 GetHoleOffset(Engine::Vec2 holeScale, Engine::Vec2 offset, float imageAspect,
                                      Engine::Vec2 imageSize);
    Engine::Vec2 GetOffset(const HoleScreenState& state) const;
    void SetTextureParams(std::string_view textureName, Engine::Vec2 scale, Engine::Vec2 offset,
                          float imageAspect, Engine::Vec2 imageSize);

    Engine::Vec2 ImageSize() const { return Owner().Size(); }
    float ImageAspect() const { return ImageSize().X / ImageSize().Y; }
    float CanvasScale() const { return Owner().Scale().X; }
    float CurrentWidth() const;  // the width of the outermost canvas; 0 without one
    // A copy of the material for this view; null if the image has none.
    std::shared_ptr<Engine::Material> Material();

    static void Describe(Engine::Fields<HoleScreenView>& f);

    void Enabled() override { UpdateHoleMaterial(); }
    void Disabled() override { ResetTextureParams(); }

private:
    struct Followed {
        size_t Hole;
        Engine::Ref<Engine::Object> Target;
        Engine::Vec2 Scale, Offset;
    };

    Engine::Ref<Engine::Object> Screen() const;  // the outermost canvas

    std::shared_ptr<Engine::Material> _material;
    std::vector<Followed> _followed;
    Engine::Vec2 _cutFor;  // the image's size when the holes were cut
};

}  // namespace Zadodir
