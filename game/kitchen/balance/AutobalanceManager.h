// The orders and times of the present level, from its config or generated for the player.
#pragma once

#include <optional>

#include "game/core/state/BaseManager.h"
#include "game/kitchen/balance/generators/LevelParamsGenerator.h"

namespace Zadodir {

class AutobalanceManager final : public SceneManager<AutobalanceManager> {
public:
    explicit AutobalanceManager(const Zadodir::LevelId& levelId);
    // The clock that the level would have if it started now.
    static Tarvik::TimeDelta TimerOfNext(const Zadodir::LevelId& levelId);

    const Zadodir::LevelId& LevelId() const { return _levelId; }
    bool IsAutobalanceLevel() const { return _level && _level->Orders.empty(); }
    LevelTarget GetTargetGoalType() const;

    const std::vector<LevelOrderInfo>& Orders() const { return _orders; }
    const std::vector<float>& Spawns() const { return _spawns; }  // seconds before each guest
    Tarvik::TimeDelta Timer() const { return _timer; }            // zero: no clock
    Tarvik::TimeDelta Wait() const { return _wait; }
    Tarvik::TimeDelta ComboCooldown() const { return _comboCooldown; }

    // These values are for the statistics. For levels whose orders are in the config, they are 0 or absent.
    float Difficulty() const { return _difficulty; }
    float DenSec() const { return _denSec; }
    const std::optional<Zadodir::LevelParamsGeneratorResult>& LevelParamsGeneratorResult() const {
        return _result;
    }

private:
    AutobalanceManager(const Zadodir::LevelId& levelId, bool isNext);
    void FillStaticBalance();
    void FillAutobalance(bool isNext);

    Zadodir::LevelId _levelId;
    std::shared_ptr<const LevelInfo> _level;
    std::vector<LevelOrderInfo> _orders;
    std::vector<float> _spawns;
    Tarvik::TimeDelta _timer, _wait, _comboCooldown;
    float _difficulty = 0, _denSec = 0;
    std::optional<Zadodir::LevelParamsGeneratorResult> _result;
};

}  // namespace Zadodir
