/*
 * Combines the dish rates with the level's own settings into the numbers of a playable level. The
 * constructor fixes the combo level and the dishes per order, which the orders generator needs.
 * Generate then derives the spawn interval, the orders, the patience, the clock and finally the
 * single spawn times, each step reading results of earlier ones. Values set in the level take
 * precedence over computed ones, and unusable times are replaced by defaults.
 */
#include "game/kitchen/balance/generators/LevelParamsGenerator.h"

#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/kitchen/balance/BalanceConfigProvider.h"
#include "game/kitchen/balance/generators/AdditionalSimplificationGenerator.h"
#include "game/kitchen/balance/generators/BalanceMath.h"
#include "game/kitchen/balance/generators/VisitorsWaveGenerator.h"

namespace Zadodir {

// The members are initialized in the order of their declaration. GetComboLevel and GetDenOrder
// already read _config, _balanceInfo and _level, and _ordersGenerator takes both results, so that
// order must stay.
LevelParamsGenerator::LevelParamsGenerator(const BalanceConfigProvider& configProvider,
                                           const IAutobalanceSettings& settingsProvider,
                                           const DenSecGenerator& denSecGenerator,
                                           const DenSecGeneratorResult& denSecGeneratorResult)
    : _config(configProvider),
      _settings(settingsProvider),
      _balanceInfo(configProvider.AutobalanceInfo()),
      _level(*configProvider.TargetLevelInfo()),
      _denSecGenerator(denSecGenerator),
      _denSec(denSecGeneratorResult),
      _comboLevel(
          GetComboLevel(_denSec.DenSec, _level.TargetInfo && _level.TargetInfo->Type == LevelTarget::money)),
      _denOrder(GetDenOrder(_denSec.DenSec)),
      _ordersGenerator(_config, _denOrder, _comboLevel, _denSec) {}

float LevelParamsGenerator::GetComboLevel(float meanDenSec, bool isMoneyLevel) const {
    if (!isMoneyLevel) return 0;
    // A negative limit in the level means that it sets none, and the common one applies.
    const float lower = _level.MinComboLevel >= 0 ? _level.MinComboLevel : _balanceInfo.ComboMoneyMin;
    const float upper = _level.MaxComboLevel >= 0 ? _level.MaxComboLevel : _balanceInfo.ComboMax;
    float combo = _config.ComboCooldown().Sec() * meanDenSec * _balanceInfo.ComboCoef;
    combo = combo < lower ? lower : std::min(combo, upper);
    // The multiplier comes after the clamping, so the combo level of a timed level can lie outside
    // the limits. OrdersGenerator clamps its own copy again.
    return _level.Time.IsZero() ? combo : combo * _balanceInfo.ComboTimedMult;
}

// std::max(1, NaN) is 1. With its arguments swapped, it would be NaN.
float LevelParamsGenerator::GetDenOrder(float denSec) const {
    // A DensityOrder of -1 asks for the computed value. Other values are raised to at least 1, but
    // the upper limit of 3 doesn't apply to them.
    return NearlyEqual(_level.DensityOrder, -1) ? GetDenOrderRaw(denSec)
                                                : std::max(1.0f, _level.DensityOrder);
}

float LevelParamsGenerator::GetDenOrderRaw(float denSec) const {
    float dishes = BalanceCurve(_balanceInfo.DenOrderA, _balanceInfo.DenOrderB,
                                _balanceInfo.DenOrderC * (_balanceInfo.DenOrderD - denSec));
    dishes += _config.GetDenOrderVariation();
    // The variation is added before this, so it can't push the result out of the range. NaN would
    // pass through std::clamp, hence the check before it.
    return std::clamp(std::isfinite(dishes) ? dishes : 1, 1.0f, 3.0f);
}

static float Usable(float seconds, float otherwise, const char* what, const LevelId& level) {
    if (std::isfinite(seconds) && seconds > 0) return seconds;
    Tarvik::Log::TraceErrorFormat(GameLogTag::Autobalance,
                                  "LevelParamsGenerator.Generate: no {0} for level '{1}', {2} s are taken",
                                  what, level, otherwise);
    return otherwise;
}

LevelParamsGeneratorResult LevelParamsGenerator::Generate() {
    const LevelId& id = _config.TargetLevel();
    LevelParamsGeneratorResult result{.ComboLevel = _comboLevel};
    // Dishes per guest divided by dishes per second gives seconds per guest: 2 / 0.25 = 8 s. If
    // DenSec is 0, the quotient is infinite and Usable replaces it.
    result.Spawn = _level.Spawn.IsZero() ? _denOrder / _denSec.DenSec : _level.Spawn.Sec();
    result.Spawn = Usable(result.Spawn, DefaultSpawn, "spawn interval", id);
    result.ComboCooldown = _config.ComboCooldown().Sec();

    OrdersGeneratorResult orders = _ordersGenerator.Generate();
    if (!orders.Orders.empty())
        AdditionalSimplificationGenerator(_config, _settings, orders, _denSec, _denSecGenerator)
            .Generate(result.Spawn, _settings.Difficulty(), _denOrder, result.ComboCooldown);
    // The count is read after the simplification, which works on `orders`, and before the list is
    // moved out below.
    result.Visitors = static_cast<int32_t>(orders.Orders.size());
    result.TotalComboMoney = orders.TotalComboMoney;
    result.TotalPrice = orders.TotalPrice;
    result.Orders = std::move(orders.Orders);
    result.DenOrder = _denOrder;
    result.Wait = _level.Wait.IsZero() ? GetWait(result.Spawn, _denOrder) : _level.Wait.Sec();
    result.Wait = Usable(result.Wait, DefaultWait, "patience", id);
    if (_level.HasClock())
        result.Timer =
            result.Spawn * static_cast<float>(std::max(result.Visitors, 1)) + _config.SpawnBlockTime().Sec();
    // The waves read DenOrder, Spawn, Visitors and Timer from `result`, so this step has to stay
    // last.
    result.VisitorSpawns = GenerateWaveSpawns(result, result.WaveType);
    return result;
}

// In levels that count likes, guests give a like for about as long as they would wait at all in other levels.
float LevelParamsGenerator::GetWait(float spawn, float denOrder) const {
    float wait = spawn * _balanceInfo.WaitMultiplier;
    if (!_level.TargetInfo || _level.TargetInfo->Type != LevelTarget::like) return wait;
    const BalanceInfo& balance = _config.BalanceInfo();
    // Each dish after the first adds ServeWaitRestore to the inner factor. With a LikeThreshold of
    // 0.5, a ServeWaitRestore of 0.2 and 2 dishes per order, the divisor is 0.5 * 1.2 = 0.6, and
    // 30 s become 50 s.
    return wait / (balance.LikeThreshold * (balance.ServeWaitRestore * (denOrder - 1) + 1));
}

std::vector<float> LevelParamsGenerator::GenerateWaveSpawns(const LevelParamsGeneratorResult& level,
                                                            int32_t& waveType) const {
    VisitorsWaveGenerator waves(level.DenOrder, _denSec.DenSec, level.Spawn, _config);
    // InitWave builds the list that WaveNormalization stretches and GetSpawn reads, so it must run
    // first. The second attempt at a level gets a fixed wave type.
    waves.InitWave(level.Visitors, _settings.AttemptCount() == 2);
    waveType = waves.WaveType();
    if (_level.HasClock()) waves.WaveNormalization(level.Timer, level.Spawn);
    std::vector<float> spawns;
    for (int32_t i = 0; i < level.Visitors; ++i) spawns.push_back(waves.GetSpawn(i));
    return spawns;
}

}  // namespace Zadodir
