// Shows a skeleton, in the world or in a canvas.
//
//     + Skeleton  data=bees skin=butterflies animation=flutter
#pragma once

#include "engine/animation/Animated.h"
#include "engine/graphics/Material.h"
#include "engine/skeleton/SkeletonState.h"
#include "engine/ui/Graphic.h"

namespace Engine {

class Skeleton final : public Graphic, public Animated {
public:
    Skeleton() : Animated(Kind::Skeleton) {}

    const std::shared_ptr<const SkeletonData>& Data() const { return _data; }
    // Takes effect when Initialize creates a new state.
    void SetData(std::shared_ptr<const SkeletonData> data) { _data = std::move(data); }

    // Creates the state and starts `_animation`. An existing state is kept, unless `overwrite` replaces it;
    // the new one has no listeners.
    void Initialize(bool overwrite = false);
    Ref<SkeletonState> State() const { return _state.get(); }

    float TimeScale() const { return _timeScale; }
    void SetTimeScale(float scale) { _timeScale = scale; }

    const std::shared_ptr<const Material>& GetMaterial() const { return _material; }
    void SetMaterial(std::shared_ptr<const Material> material);

    // Plays the animation on the first track, and calls Initialize before if need be.
    Ref<PlayedAnimation> Play(std::string_view animation, bool loop = false);

    static void Describe(Fields<Skeleton>& f);

    void Created() override { Initialize(); }
    void Enabled() override;
    void Disabled() override;

private:
    void Animate(float seconds) override;
    void Paint(Geometry& geometry) override;

    std::shared_ptr<const SkeletonData> _data;
    std::string _skin, _animation;   // initial skin and animation
    std::vector<std::string> _only;  // the slots to show; empty for all
    bool _loop = true;
    float _from = 0;  // how far into `_animation` to start, in seconds
    float _timeScale = 1;
    std::shared_ptr<const Material> _material;
    Owned<SkeletonState> _state;
};

}  // namespace Engine
