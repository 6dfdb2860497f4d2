/*
 * Varies the time between guests around a mean, so that they come in waves. InitWave fills
 * _spawnWave from a sine, a tanh step or the sum of both. WaveNormalization may then stretch the
 * list to fit a clock, and GetSpawn reads it.
 */
#include "game/kitchen/balance/generators/VisitorsWaveGenerator.h"

#include <cmath>
#include <numbers>
#include <numeric>

#include "engine/core/Random.h"
#include "game/kitchen/balance/BalanceConfigProvider.h"

namespace Zadodir {

VisitorsWaveGenerator::VisitorsWaveGenerator(float denOrder, float denSec, float spawn,
                                             const BalanceConfigProvider& balanceConfigProvider)
    : _config(balanceConfigProvider),
      _spawn(spawn),
      _waveSpawn(denOrder / (_config.AutobalanceInfo().WaveHeightCoeff * denSec)) {}

float VisitorsWaveGenerator::Wave1Value(const WaveInfo& wave, float x) {
    return wave.A * static_cast<float>(std::sin(static_cast<double>(wave.B * (wave.C + x)))) + wave.D;
}
float VisitorsWaveGenerator::Wave2Value(const WaveInfo& wave, float x) {
    return wave.A * static_cast<float>(std::tanh(static_cast<double>(wave.B * (wave.C + x)))) + wave.D;
}

void VisitorsWaveGenerator::InitWave(int32_t visitors, bool isSecondTry) {
    _spawnWave.clear();
    if (visitors <= 0) return;
    const float third = static_cast<float>(visitors) / 3;
    // Both waves together can lower the value by at most three heights, so the shortest interval
    // is _waveSpawn. With 8 s and a _waveSpawn of 4 s the height is -1/6, and 8 * (1 - 3/6) = 4.
    float height = (_waveSpawn - _spawn) / (_spawn * 3);
    height = height < 0 ? height : 0;  // NaN becomes 0, too
    const WaveInfo wave1{height, std::numbers::pi_v<float> / third,
                         Engine::Random::Current().Float(-1, third * 2 - 1), 0};
    // The step is centred at two thirds of the guests, after which they come faster.
    const WaveInfo wave2{height, 1, third - static_cast<float>(visitors), height};
    _waveType = isSecondTry ? 2 : Engine::Random::Current().Int(1, 4);
    for (int32_t i = 0; i < visitors; ++i) {
        const auto x = static_cast<float>(i);
        float value = _waveType != 2 ? Wave1Value(wave1, x) : 0;
        if (_waveType != 1) value += Wave2Value(wave2, x);
        _spawnWave.push_back((value + 1) * _spawn);
    }
}

float VisitorsWaveGenerator::FullWaveTime() const {
    return std::accumulate(_spawnWave.begin(), _spawnWave.end(), 0.0f);
}

void VisitorsWaveGenerator::WaveNormalization(float time, float firstSpawn) {
    // One factor keeps the wave's shape: for 84 s, a wave of 60 s and 10 s of other times are
    // stretched by 1.2.
    const float stretch = time / (FullWaveTime() + firstSpawn + _config.SpawnBlockTime().Sec());
    for (float& spawn : _spawnWave) spawn *= stretch;
}

float VisitorsWaveGenerator::GetSpawn(size_t index) const {
    // Also covers the empty list that InitWave leaves for no visitors.
    return index < _spawnWave.size() ? _spawnWave[index] : _spawn;
}

}  // namespace Zadodir
