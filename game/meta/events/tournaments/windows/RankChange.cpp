#include "game/meta/events/tournaments/windows/RankChange.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Math.h"
#include "engine/tween/Ease.h"

namespace Zadodir {

void RankChangeSettings::Describe(Engine::Fields<RankChangeSettings>& f) {
    f.Value("duration", &RankChangeSettings::TargetDuration);
    f.Value("min_speed", &RankChangeSettings::MinMoveSpeed);
    f.Value("max_speed", &RankChangeSettings::MaxMoveSpeed);
    f.Value("end_ease", &RankChangeSettings::EndEase);
}

static constexpr float LargestScale = 1.02f;

static float Share(float time, float duration) {
    return duration > 0 ? Engine::Clamp01(time / duration) : time < 0 ? 0.f : 1.f;
}

static float TimeOfPeak(const Engine::Curve& curve) {
    const auto peak = std::ranges::max_element(curve.Keys(), {}, &Engine::Curve::Key::Value);
    return peak != curve.Keys().end() && peak->Time > 0 ? peak->Time : 1;
}

RankChange::RankChange(int previous, int current, int rows, float rowHeight, float spacing,
                       const RankChangeSettings& settings)
    : _previous(std::clamp(previous, 1, std::max(rows, 1))),
      _current(std::clamp(current, 1, std::max(rows, 1))),
      _step(rowHeight + spacing),
      _endEase(settings.EndEase) {
    _distance = static_cast<float>(_current - _previous) * _step;
    if (_distance == 0) return;
    const float direction = _distance < 0 ? 1.f : -1.f;  // upwards: 1
    const float wished = std::abs(_distance) / settings.TargetDuration;
    _speed = std::clamp(wished, settings.MinMoveSpeed, settings.MaxMoveSpeed);
    const float duration =
        _speed > settings.MinMoveSpeed ? settings.TargetDuration : std::abs(_distance) / _speed;
    _start = 0.1f * duration;
    _swing = 0.5f * _start * _speed * direction;
    _run = std::abs(_distance + 4 * _swing) / _speed;
    _passing = rowHeight / _speed;
    _shrinking = 3 * _start / TimeOfPeak(_endEase);
    _length = DelayBeforeAnimation + _start + _run + std::max(3 * _start, _shrinking);
}

float RankChange::PlayerOffset(float time) const {
    const float starts = time - DelayBeforeAnimation, runs = starts - _start, slows = runs - _run;
    if (runs < 0) return _distance + _swing * Evaluate(Engine::Ease::InQuad, Share(starts, _start));
    if (slows < 0) return Engine::Lerp(_distance + _swing, -3 * _swing, Share(runs, _run));
    return -3 * _swing * (1 - Evaluate(Engine::Ease::OutQuad, Share(slows, 3 * _start)));
}

float RankChange::PlayerScale(float time) const {
    const float starts = time - DelayBeforeAnimation, slows = starts - _start - _run;
    if (slows < 0)
        return Engine::Lerp(1, LargestScale, Evaluate(Engine::Ease::OutQuad, Share(starts, _start)));
    return LargestScale + (1 - LargestScale) * _endEase.At(Share(slows, _shrinking));
}

float RankChange::OffsetOf(int place, float time) const {
    const bool climbs = _current < _previous;
    // How many rows the player passes before the row at `place`.
    const int passed = climbs ? _previous - place : place - _previous;
    if (passed < 0 || passed >= std::abs(_previous - _current)) return 0;
    const float starts =
        0.05f * _passing + DelayBeforeAnimation + 0.5f * _start + static_cast<float>(passed) * _passing;
    const float way = Evaluate(Engine::Ease::OutQuad, Share(time - starts, 0.9f * _passing));
    return (climbs ? _step : -_step) * (1 - way);
}

}  // namespace Zadodir
