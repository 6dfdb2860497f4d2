// Generates a level's guests with their orders and patience, and its clock.
#pragma once

#include "game/kitchen/balance/generators/AutobalanceSettings.h"
#include "game/kitchen/balance/generators/OrdersGenerator.h"

namespace Zadodir {

// Times in seconds.
struct LevelParamsGeneratorResult {
    float Timer = 0;  // 0: no clock
    float Wait = 0;
    int32_t Visitors = 0;
    float ComboLevel = 0;
    int32_t TotalComboMoney = 0;
    int32_t TotalPrice = 0;
    float Spawn = 0;  // the time between two guests, which VisitorSpawns varies
    float ComboCooldown = 0;
    std::vector<float> VisitorSpawns;  // the time before each guest
    std::vector<LevelOrderInfo> Orders;
    float DenOrder = 0;  // how many dishes an order is taken to have on average
    int32_t WaveType = 0;
};

class LevelParamsGenerator {
public:
    static constexpr float DefaultSpawn = 5;  // taken where Spawn would be 0, negative or not finite
    static constexpr float DefaultWait = 30;

    // `configProvider.TargetLevelInfo()` must not be null.
    LevelParamsGenerator(const BalanceConfigProvider& configProvider,
                         const IAutobalanceSettings& settingsProvider, const DenSecGenerator& denSecGenerator,
                         const DenSecGeneratorResult& denSecGeneratorResult);

    LevelParamsGeneratorResult Generate();

    float GetComboLevel(float meanDenSec, bool isMoneyLevel) const;
    float GetDenOrder(float denSec) const;
    float GetDenOrderRaw(float denSec) const;

private:
    float GetWait(float spawn, float denOrder) const;
    std::vector<float> GenerateWaveSpawns(const LevelParamsGeneratorResult& level, int32_t& waveType) const;

    const BalanceConfigProvider& _config;
    const IAutobalanceSettings& _settings;
    const AutobalanceInfo& _balanceInfo;
    const LevelInfo& _level;
    const DenSecGenerator& _denSecGenerator;
    const DenSecGeneratorResult& _denSec;
    float _comboLevel;
    float _denOrder;
    OrdersGenerator _ordersGenerator;
};

}  // namespace Zadodir
