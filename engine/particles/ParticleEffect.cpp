/*
 * Simulates the particles of an effect and draws them as sprites. Play prepares one Sending for
 * each emitter. Then each Animate ages and moves the particles in it, and Send works out which new
 * ones are due and has Add create them. Paint reads the same lists and computes the look of a
 * particle from its age and its stored random numbers. _sendings and the emitters of _data are
 * matched by index, so they have to change together. _sends tells that new particles still come,
 * _playing that there is something to animate.
 */
#include "engine/particles/ParticleEffect.h"

#include <cmath>

#include "engine/core/Scatter.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/Console.h"

namespace Engine {

ParticleEffect::ParticleEffect() : Animated(Kind::Particles) {}

void ParticleEffect::Describe(Fields<ParticleEffect>& f) {
    f.Base<Graphic>();
    f.Value("data", &ParticleEffect::_data);
    f.Value("play_on_start", &ParticleEffect::_playOnStart);
    f.Value("duration", &ParticleEffect::_duration);
    f.Value("shape_scale", &ParticleEffect::_shapeScale);
}

void ParticleEffect::SetData(std::shared_ptr<const ParticleData> data) {
    Stop(With::OnlyThis);
    Clear(With::OnlyThis);
    // Animate and Paint look up an emitter for each entry here. While the list is empty they don't
    // touch _data, which may then be null.
    _sendings.clear();  // the new data may have fewer emitters
    _data = std::move(data);
}

template <class Use>
void ParticleEffect::ForAll(With with, const Use& use) {
    if (with == With::OnlyThis) return use(*this);
    for (const Ref<ParticleEffect>& effect : Owner().AllBelow<ParticleEffect>(Inactive::Include))
        if (effect) use(*effect);
}

void ParticleEffect::Play(With with) {
    ForAll(with, [](ParticleEffect& me) {
        // After a pause this only lifts the pause, so the emitters go on from the times they had
        // reached.
        if (std::exchange(me._paused, false) || me._sends || !me._data) return;
        me._sends = me._playing = true;
        me._sendings.resize(me._data->Emitters.size());
        // Only the clocks start over. Particles left from an earlier run stay in Out and live on.
        for (Sending& sending : me._sendings) sending.Time = sending.Due = 0;
    });
}

void ParticleEffect::Stop(With with) {
    ForAll(with, [](ParticleEffect& me) {
        me._sends = me._paused = false;
        // Animate returns early unless _playing is set, so it stays set until the last particle
        // has died.
        me._playing = me.Count() > 0;
    });
}

void ParticleEffect::Pause(With with) {
    // An idle effect isn't marked as paused. Otherwise the next Play would merely lift the pause
    // and start nothing.
    ForAll(with, [](ParticleEffect& me) { me._paused = me._playing; });
}

void ParticleEffect::Clear(With with) {
    ForAll(with, [](ParticleEffect& me) {
        for (Sending& sending : me._sendings) sending.Out.clear();
        me._playing = me._sends;
        me.MarkChanged();
    });
}

float ParticleEffect::Duration() const {
    // A duration set on the effect wins over the data. Without data the result is 0.
    if (_duration > 0 || !_data) return _duration;
    float longest = 0;
    for (const ParticleData::Emitter& emitter : _data->Emitters) longest = std::max(longest, emitter.Length);
    return longest;
}

void ParticleEffect::SetDuration(float seconds) {
    if (_sends)
        Console::Error("The duration of particles can't change while they play", Owner().Path());
    else
        _duration = std::max(0.f, seconds);
}

size_t ParticleEffect::Count() const {
    size_t count = 0;
    for (const Sending& sending : _sendings) count += sending.Out.size();
    return count;
}

void ParticleEffect::Enabled() {
    Graphic::Enabled();
    StartAnimating();
    // Disabled has stopped and emptied the effect, so with this setting it starts from the
    // beginning whenever it is enabled.
    if (_playOnStart) Play(With::OnlyThis);
}

void ParticleEffect::Disabled() {
    Stop(With::OnlyThis);
    Clear(With::OnlyThis);
    StopAnimating();
    Graphic::Disabled();
}

void ParticleEffect::Animate(float seconds) {
    if (!_playing || _paused) return;
    // Collected apart from _sends, because _sends must keep its value until every emitter has had
    // its turn in this step.
    bool sends = false;
    for (size_t i = 0; i < _sendings.size(); ++i) {
        const ParticleData::Emitter& emitter = _data->Emitters[i];
        Sending& sending = _sendings[i];
        // Particles go as soon as their age reaches their life, and Add refuses those that are
        // already too old. So Paint can divide by Life and gets a part from 0 to below 1.
        std::erase_if(sending.Out,
                      [&](Particle& particle) { return (particle.Age += seconds) >= particle.Life; });
        for (Particle& particle : sending.Out) {
            particle.Speed += emitter.Gravity * seconds;
            // The exponential makes the loss of speed independent of the frame rate: two steps of
            // 0.5 seconds slow a particle as much as one of 1 second.
            if (emitter.Drag > 0) particle.Speed = particle.Speed * std::exp(-emitter.Drag * seconds);
            particle.At += particle.Speed * seconds;
        }
        // Comes after the movement above, because Add already brings new particles to their place
        // at the end of this step. Sent earlier, they would be moved twice.
        if (_sends) Send(emitter, sending, seconds);
        sends |= _sends && (emitter.Loops || sending.Time < (_duration > 0 ? _duration : emitter.Length));
    }
    _sends = sends;
    _playing = _sends || Count() > 0;
    // Also needed in the step in which the last particle dies, so that it vanishes from the
    // picture.
    MarkChanged();
}

// Adds the particles that became due within these seconds, each as old as it is by now.
void ParticleEffect::Send(const ParticleData::Emitter& emitter, Sending& sending, float seconds) {
    const float length = _duration > 0 ? _duration : emitter.Length;
    // Each pass ends at the end of the loop at the latest. With a length of 1, a time of 0.9 and a
    // step of 0.3, the first pass covers 0.9 to 1 and leaves 0.2 seconds, which a looping emitter
    // spends from 0 to 0.2 in a second pass.
    while (seconds > 0 && sending.Time < length) {
        const float from = sending.Time, to = std::min(from + seconds, length);
        if (to <= from) return;  // `from` plus so few seconds is still `from`
        seconds -= to - from;
        // The start counts and the end doesn't, so a burst on the border of two steps fires once.
        // In the example above, a burst at 0.95 gets the age 0.05 + 0.2 = 0.25.
        for (const auto& [time, count] : emitter.Bursts)
            if (time >= from && time < to)
                for (int i = 0; i < count; ++i) Add(emitter, sending, to - time + seconds);
        const float rate = emitter.Rate * _rateScale;
        sending.Due += rate * (to - from);
        // With a rate of 20 and a step of 0.12 seconds, Due grows from 0 to 2.4. Two particles
        // come, aged 1.4 / 20 = 0.07 and 0.4 / 20 = 0.02 seconds, and 0.4 is carried over. At a
        // rate of 0 Due stays below 1, so nothing is divided by 0.
        for (; sending.Due >= 1; --sending.Due) Add(emitter, sending, (sending.Due - 1) / rate + seconds);
        sending.Time = to;
        // Without a loop the time stays at the length, which ends this loop and tells Animate that
        // the emitter has finished.
        if (emitter.Loops && to >= length) sending.Time = 0;
    }
}

void ParticleEffect::Add(const ParticleData::Emitter& emitter, Sending& sending, float age) {
    // 0 means that no seed was given yet. The shared counter gives each effect another one, so
    // that equal effects don't look the same.
    if (!_seed) {
        static uint32_t lastSeed = 0;
        _seed = ++lastSeed;
    }
    // Each particle has a block of 16 indices, of which 11 are used below. Whoever draws more than
    // 16 numbers runs into the block of the next particle.
    uint32_t index = ++_sent * 16;
    auto chance = [&] { return Scatter(_seed, index++); };

    Vec2 place;
    if (emitter.IsBox) {
        place = {chance() * 2 - 1, chance() * 2 - 1};
    } else {
        // The root spreads particles evenly over the area, where a plain random radius would crowd
        // them in the middle. A chance of 0.25 gives radius 0.5, and that circle holds a quarter
        // of the area.
        const float angle = chance() * 2 * Pi, radius = std::sqrt(chance());
        place = {std::cos(angle) * radius, std::sin(angle) * radius};
    }
    const float toward = emitter.Toward.At(chance()) * DegreesToRadians, speed = emitter.Speed.At(chance());

    Particle particle{};
    particle.At = place * emitter.From * _shapeScale;
    particle.Speed = {std::cos(toward) * speed, std::sin(toward) * speed};
    // Such particles are kept in world coordinates from birth, and Paint draws them without the
    // object's matrix. As this precedes the gravity below, gravity acts along the world's axes for
    // them.
    if (emitter.Stays) {
        const Matrix& toWorld = Owner().ToWorld();
        particle.At = toWorld.Point(Vec3(particle.At)).XY();
        particle.Speed = toWorld.Direction(Vec3(particle.Speed)).XY();
    }
    particle.Life = emitter.Life.At(chance());
    particle.Size = emitter.Size.At(chance());
    particle.Turn = emitter.Turn.At(chance());
    particle.Spin = emitter.Spin.At(chance());
    particle.Sway = emitter.Sway.At(chance());
    particle.Tumble = emitter.Tumble.At(chance());
    particle.Chance = static_cast<uint32_t>(chance() * 0x10000);
    particle.Age = age;
    // Catches up on the time since the particle was due: speed times age, plus half of gravity
    // times age squared. Place comes before speed, as it needs the speed at birth.
    particle.At += particle.Speed * age + emitter.Gravity * (age * age / 2);
    particle.Speed += emitter.Gravity * age;
    if (age < particle.Life) sending.Out.push_back(particle);
}

void ParticleEffect::Paint(Geometry& geometry) {
    const Matrix& own = Owner().ToWorld();
    for (size_t i = 0; i < _sendings.size(); ++i) {
        const ParticleData::Emitter& emitter = _data->Emitters[i];
        // Besides having nothing to draw, an empty list would make the remainder below divide by
        // 0.
        if (emitter.Sprites.empty()) continue;
        const Matrix toWorld = emitter.Stays ? Matrix() : own;
        const size_t first = geometry.Vertices.size();
        for (const Particle& particle : _sendings[i].Out) {
            const Sprite& sprite = *emitter.Sprites[particle.Chance % emitter.Sprites.size()];
            const float part = particle.Age / particle.Life;
            const Vec2 whole = sprite.UnitSize();
            // Makes the longer side as long as Size: a sprite of 80 by 40 with size 40 is scaled
            // by 0.5 to 40 by 20. The 1 keeps an empty sprite from causing a division by 0.
            float scale = particle.Size / std::max({whole.X, whole.Y, 1.f});
            if (!emitter.Grow.IsEmpty()) scale *= emitter.Grow.At(part)[0];

            Vec2 at = particle.At;
            // A fixed offset from 0 to below 1 for each particle, so that they don't all swing and
            // tumble in step.
            const float phase = static_cast<float>(particle.Chance) / 0x10000;
            if (particle.Sway != 0) at.X += particle.Sway * std::sin((particle.Age + phase) * 2 * Pi);
            // Tumbling is drawn by narrowing the sprite's own X axis: 1 shows it in full, 0 from
            // its edge, and negative values show it mirrored.
            const float flat =
                particle.Tumble != 0 ? std::cos((particle.Age * particle.Tumble + phase) * 2 * Pi) : 1;
            const float turn = (particle.Turn + particle.Spin * particle.Age) * DegreesToRadians;
            const float sine = std::sin(turn) * scale, cosine = std::cos(turn) * scale;
            const Matrix place{toWorld.Direction({cosine * flat, sine * flat}),
                               toWorld.Direction({-sine, cosine}), toWorld.AxisZ, toWorld.Point(Vec3(at))};

            Color color = PaintColor();
            // Dividing by 7 unties the color from the sprite. With two of each, chances 6 and 8
            // both take sprite 0 but colors 0 and 1. Without it, sprite 0 would always come in
            // color 0.
            if (!emitter.Colors.empty())
                color = color * emitter.Colors[particle.Chance / 7 % emitter.Colors.size()];
            if (!emitter.Tint.IsEmpty()) {
                const KeyTrack::Numbers tint = emitter.Tint.At(part);
                color = color * Color{tint[0], tint[1], tint[2], tint[3]};
            }
            // Puts the sprite's pivot on the particle's place, so that it turns and grows about
            // that point.
            const Vec2 corner = -(whole * sprite.Pivot);
            geometry.AddSprite(sprite, place, {corner.X, corner.Y, whole.X, whole.Y}, color);
        }
        // Touches only the vertices added since `first`, which leaves earlier emitters and other
        // graphics in the same geometry as they are.
        if (emitter.Glow > 0)
            for (size_t v = first; v < geometry.Vertices.size(); ++v)
                geometry.Vertices[v].Glow = static_cast<uint8_t>(Clamp01(emitter.Glow) * 255);
    }
}

}  // namespace Engine
