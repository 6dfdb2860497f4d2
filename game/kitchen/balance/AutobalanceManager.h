// The balance of the level that is played: as its config lists it, or worked out for the player.
#pragma once

#include <optional>

#include "game/core/state/BaseManager.h"
#include "game/kitchen/balance/generators/LevelParamsGenerator.h"

namespace Zadodir {

class AutobalanceManager final : public SceneManager<AutobalanceManager> {
public:
    explicit AutobalanceManager(const Zadodir::LevelId& levelId);
    static Tarvik::TimeDelta TimerOfNext(const Zadodir::LevelId& levelId);  // were it to begin now

    const Zadodir::LevelId& LevelId() const { return _levelId; }
    bool IsAutobalanceLevel() const { return _level && _level->Orders.empty(); }
    LevelTarget GetTargetGoalType() const;

    const std::vector<LevelOrderInfo>& Orders() const { return _orders; }  // one for each visitor
    const std::vector<float>& Spawns() const { return _spawns; }           // seconds before each of them
    Tarvik::TimeDelta Timer() const { return _timer; }  // zero: the level ends with its last visitor
    Tarvik::TimeDelta Wait() const { return _wait; }
    Tarvik::TimeDelta ComboCooldown() const { return _comboCooldown; }

    // For reports; 0 and nothing for levels that were written by hand.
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
