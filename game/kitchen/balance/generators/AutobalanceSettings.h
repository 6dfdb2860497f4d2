// Gives the level generators the player's data: the difficulty of the level, and the number of attempts.
#pragma once

#include <optional>

#include "game/core/basics/LevelId.h"

namespace Zadodir {

class IAutobalanceSettings {
public:
    virtual ~IAutobalanceSettings() = default;
    virtual float Difficulty() const = 0;
    virtual int32_t AttemptCount() const = 0;
};

struct DifficultyGenResult {
    LevelId Level;
    float Difficulty = 0;
    float BaseDifficulty = 0;  // the difficulty before the level's own steps are added
    int32_t EffectiveLevelAttempts = 1;
};

class AutobalanceSettingsProvider final : public IAutobalanceSettings {
public:
    // Without a result, AttemptCount is 1, and Difficulty is 0.5 except in DifficultyMode::Fixed.
    explicit AutobalanceSettingsProvider(std::optional<DifficultyGenResult> difficultyGenResult);

    float Difficulty() const override;
    int32_t AttemptCount() const override { return _result ? _result->EffectiveLevelAttempts : 1; }

private:
    std::optional<DifficultyGenResult> _result;
};

}  // namespace Zadodir
