// A step of an animation as artists describe it: between two frames, a value changes to its end value.
#pragma once

#include "engine/data/Type.h"

namespace Zadodir {

template <class TEndValue>
class BaseAnimationFramesInfo {
public:
    int32_t StartFrame = 0, EndFrame = 0;
    TEndValue EndValue{};

    float StartDelay() const { return Seconds(StartFrame); }
    float Duration() const { return Seconds(EndFrame - StartFrame); }

    float Fps() const { return _fps; }
    void SetFps(float fps) {
        if (fps >= 0) _fps = fps;
    }

    static void Describe(Engine::Fields<BaseAnimationFramesInfo>& f) {
        f.Value("start_frame", &BaseAnimationFramesInfo::StartFrame);
        f.Value("end_frame", &BaseAnimationFramesInfo::EndFrame);
        f.Value("end_value", &BaseAnimationFramesInfo::EndValue);
        f.Value("fps", &BaseAnimationFramesInfo::_fps);
    }

private:
    float Seconds(int32_t frames) const { return _fps > 0 ? static_cast<float>(frames) / _fps : 0; }

    float _fps = 30;
};

using FloatAnimationFrames = BaseAnimationFramesInfo<float>;
using Vector3AnimationFrames = BaseAnimationFramesInfo<Engine::Vec3>;

}  // namespace Zadodir
