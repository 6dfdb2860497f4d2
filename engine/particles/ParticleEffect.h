// Sparks, steam, coins and the like, in the world or among the widgets of a canvas.
//
//     + ParticleEffect data=steam
#pragma once

#include "engine/animation/Animated.h"
#include "engine/particles/ParticleData.h"
#include "engine/ui/Graphic.h"

namespace Engine {

class ParticleEffect final : public Graphic, public Animated {
public:
    enum class With { Children, OnlyThis };  // whether the call also reaches the effects in child objects

    ParticleEffect();

    const std::shared_ptr<const ParticleData>& Data() const { return _data; }
    // Also stops the effect and removes its particles.
    void SetData(std::shared_ptr<const ParticleData> data);

    // Starts the effect, or continues it after a pause. Does nothing while particles are being sent.
    void Play(With with = With::Children);
    void Stop(With with = With::Children);  // sends no more; present particles live on
    void Pause(With with = With::Children);
    void Clear(With with = With::Children);  // removes the present particles; sending goes on

    bool IsPlaying() const { return _playing && !_paused; }  // particles that are left after Stop count, too
    bool IsPaused() const { return _paused; }

    // For how many seconds the effect sends particles, if none of its emitters loops. While it sends,
    // SetDuration only logs an error.
    float Duration() const;
    void SetDuration(float seconds);
    Vec2 ShapeScale() const { return _shapeScale; }
    void SetShapeScale(Vec2 scale) { _shapeScale = scale; }
    void SetRateScale(float scale) { _rateScale = scale; }  // scales the continuous rate, not the bursts

    size_t Count() const;

    static void Describe(Fields<ParticleEffect>& f);

    void Enabled() override;
    void Disabled() override;
    bool Covers(Vec2) const override { return false; }

private:
    struct Particle {
        Vec2 At, Speed;
        float Age, Life;
        float Size, Turn, Spin, Sway, Tumble;
        uint32_t Chance;
    };
    struct Sending {
        float Time = 0;
        float Due = 0;  // the fraction of the next particle that is already due
        std::vector<Particle> Out;
    };

    template <class Use>
    void ForAll(With with, const Use& use);
    void Animate(float seconds) override;
    void Send(const ParticleData::Emitter& emitter, Sending& sending, float seconds);
    void Add(const ParticleData::Emitter& emitter, Sending& sending, float age);
    void Paint(Geometry& geometry) override;

    std::shared_ptr<const ParticleData> _data;
    bool _playOnStart = true;
    float _duration = 0;  // 0: each emitter's own Length
    Vec2 _shapeScale{1, 1};
    float _rateScale = 1;

    std::vector<Sending> _sendings;  // one for each emitter
    bool _sends = false;
    bool _playing = false;
    bool _paused = false;
    uint32_t _seed = 0, _sent = 0;
};

}  // namespace Engine
