// Varies the time between the guests of a level, so that they come in waves.
#pragma once

#include <cstddef>
#include <vector>

namespace Zadodir {

class BalanceConfigProvider;

class VisitorsWaveGenerator {
public:
    VisitorsWaveGenerator(float denOrder, float denSec, float spawn,
                          const BalanceConfigProvider& balanceConfigProvider);

    void InitWave(int32_t visitors, bool isSecondTry);
    void WaveNormalization(float time, float firstSpawn);  // scales the times to the level's clock

    float GetSpawn(size_t index) const;
    // How the time between guests changes. 1: up and down, 2: shorter in the last third, 3: both.
    int32_t WaveType() const { return _waveType; }
    float FullWaveTime() const;

private:
    struct WaveInfo {
        float A, B, C, D;
    };
    static float Wave1Value(const WaveInfo& wave, float x);
    static float Wave2Value(const WaveInfo& wave, float x);

    const BalanceConfigProvider& _config;
    float _spawn;
    float _waveSpawn;
    std::vector<float> _spawnWave;
    int32_t _waveType = 0;
};

}  // namespace Zadodir
