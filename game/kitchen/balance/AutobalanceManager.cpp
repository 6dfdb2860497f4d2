#include "game/kitchen/balance/AutobalanceManager.h"

#include "engine/core/Random.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/AutobalanceController.h"
#include "game/kitchen/balance/BalanceConfigProvider.h"
#include "game/kitchen/level/KitchenController.h"

namespace Zadodir {

using Tarvik::TimeDelta;

static AutobalanceController& Controller() {
    return GameState::Instance().Get<AutobalanceController>();
}

AutobalanceManager::AutobalanceManager(const Zadodir::LevelId& levelId) : AutobalanceManager(levelId, false) {
    Controller().ForgetChance();  // the next attempt is generated with another random seed
}

TimeDelta AutobalanceManager::TimerOfNext(const Zadodir::LevelId& levelId) {
    return AutobalanceManager(levelId, true).Timer();
}

AutobalanceManager::AutobalanceManager(const Zadodir::LevelId& levelId, bool isNext) : _levelId(levelId) {
    _level = GameState::Instance().Get<KitchenController>().GetLevelInfoById(levelId);
    if (!_level)
        Tarvik::Log::TraceErrorFormat(GameLogTag::Autobalance, "AutobalanceManager: there is no level '{0}'",
                                      levelId);
    IsAutobalanceLevel() ? FillAutobalance(isNext) : FillStaticBalance();
}

LevelTarget AutobalanceManager::GetTargetGoalType() const {
    return _level && _level->TargetInfo ? _level->TargetInfo->Type : LevelTarget::Unknown;
}

void AutobalanceManager::FillStaticBalance() {
    if (const ComboInfo* combo = GameState::Instance().Get<DefsController>().ComboInfo())
        _comboCooldown = combo->Cooldown;
    if (!_level) return;
    _timer = _level->Time;
    _wait = _level->Wait;
    _orders = _level->Orders;
    _spawns.assign(_orders.size(), _level->Spawn.Sec());
}

void AutobalanceManager::FillAutobalance(bool isNext) {
    const AutobalanceSettingsProvider settings =
        isNext ? AutobalanceSettingsProvider(Controller().GetDifficultyForLevel(_levelId, 1))
               : Controller().GetSettings(_levelId);
    const Engine::Random chance(Controller().GetChance(_levelId));
    const std::unique_ptr<BalanceConfigProvider> config = Controller().GetBalanceConfigProvider(_levelId);
    _difficulty = settings.Difficulty();

    const DenSecGenerator density(*config);
    const DenSecGeneratorResult densityResult = density.Generate(_difficulty);
    _denSec = densityResult.DenSec;
    _result = LevelParamsGenerator(*config, settings, density, densityResult).Generate();
    _timer = TimeDelta::FromSec(_result->Timer);
    _wait = TimeDelta::FromSec(_result->Wait);
    _comboCooldown = TimeDelta::FromSec(_result->ComboCooldown);
    _orders = _result->Orders;
    _spawns = _result->VisitorSpawns;
}

}  // namespace Zadodir
