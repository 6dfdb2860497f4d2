// What the generators know of the player: how hard the level shall be, and how often it was tried.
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

// A difficulty as it was worked out for a level.
struct DifficultyGenResult {
    LevelId Level;
    float Difficulty = 0;
    float BaseDifficulty = 0;  // the player's average, on which it stands
    int32_t EffectiveLevelAttempts = 1;
};

class AutobalanceSettingsProvider final : public IAutobalanceSettings {
public:
    // Without a result the level is of middle difficulty and new.
    explicit AutobalanceSettingsProvider(std::optional<DifficultyGenResult> difficultyGenResult);

    float Difficulty() const override;
    int32_t AttemptCount() const override { return _result ? _result->EffectiveLevelAttempts : 1; }

private:
    std::optional<DifficultyGenResult> _result;
};

}  // namespace Zadodir
