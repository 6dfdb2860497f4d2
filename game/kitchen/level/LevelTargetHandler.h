// Handlers for a level's goal and limits, and counters for its results.
#pragma once

#include <functional>

#include "engine/object/Object.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/RewardItemInfo.h"

namespace Zadodir {

struct Combo_StepChanged;
struct Kitchen_BurnFood;
struct Kitchen_TrashFood;
struct Order_CompleteOrderItem;
struct Visitor_ItemCompleted;
struct Visitor_LeavingLimit;

// Base of counters that stop while the level isn't active.
class LevelCounter : public Engine::Referable {
public:
    using IsActive = std::function<bool()>;

    explicit LevelCounter(IsActive isLevelActive) : _isLevelActive(std::move(isLevelActive)) {}
    void DeInit() {
        _isLevelActive = nullptr;
        _subscriptions.End();
    }

protected:
    bool CurLevelActive() const { return !_isLevelActive || _isLevelActive(); }

    Tarvik::Subscriptions _subscriptions;

private:
    IsActive _isLevelActive;
};

// ---- The goal

class BaseLevelTargetHandler : public LevelCounter {
public:
    explicit BaseLevelTargetHandler(IsActive isLevelActive);

    int32_t Target() const { return _curLevelTarget; }
    int32_t Progress() const { return _curLevelTargetProgress; }
    bool IsCompleteLevelTarget() const { return _curLevelTargetProgress >= _curLevelTarget; }
    void DebugMaxProgress() { SetProgress(_curLevelTarget); }

protected:
    void Add(int32_t amount) {
        if (CurLevelActive()) SetProgress(_curLevelTargetProgress + amount);
    }

private:
    void SetProgress(int32_t progress);

    int32_t _curLevelTarget;
    int32_t _curLevelTargetProgress = 0;
};

class DishLevelTargetHandler final : public BaseLevelTargetHandler {
public:
    explicit DishLevelTargetHandler(IsActive isLevelActive);

private:
    void OnServed() { Add(1); }
};

class LikeLevelTargetHandler final : public BaseLevelTargetHandler {
public:
    explicit LikeLevelTargetHandler(IsActive isLevelActive);

private:
    void OnLiked() { Add(1); }
};

class MoneyTargetHandler final : public BaseLevelTargetHandler {
public:
    explicit MoneyTargetHandler(IsActive isLevelActive);

private:
    void OnServed(const Order_CompleteOrderItem& e);
    void OnCombo(const Combo_StepChanged& e);
};

// ---- The limits

class BaseLevelLimitHandler : public Engine::Referable {
public:
    bool IsLost() const { return _isLost; }  // stays true after a second chance
    virtual LevelLimitType LimitType() const = 0;
    void DeInit() { _subscriptions.End(); }

protected:
    template <class T>
    void Violated(Engine::Ref<T> fixable, Engine::Ref<Engine::Object> where);

    Tarvik::Subscriptions _subscriptions;

private:
    bool _isLost = false;
};

class BurnLevelLimitHandler final : public BaseLevelLimitHandler {
public:
    BurnLevelLimitHandler();
    LevelLimitType LimitType() const override { return LevelLimitType::burn; }

private:
    void OnBurnt(const Kitchen_BurnFood& e);
};

class TrashLevelLimitHandler final : public BaseLevelLimitHandler {
public:
    TrashLevelLimitHandler();
    LevelLimitType LimitType() const override { return LevelLimitType::trash; }

private:
    void OnTrashed(const Kitchen_TrashFood& e);
};

class VisitorLevelLimitHandler final : public BaseLevelLimitHandler {
public:
    VisitorLevelLimitHandler();
    LevelLimitType LimitType() const override { return LevelLimitType::visitor; }

private:
    void OnLeaving(const Visitor_LeavingLimit& e);
};

// ---- The reward

class SoftCurrencyHandler final : public LevelCounter {
public:
    RewardItemInfo SoftCurrencyReward;
    int32_t TotalComboMoney = 0;

    explicit SoftCurrencyHandler(IsActive isLevelActive);

private:
    void OnServed(const Order_CompleteOrderItem& e);
    void OnCombo(const Combo_StepChanged& e);
};

class ServedDishHandler final : public LevelCounter {
public:
    int32_t ServedDishes = 0;

    explicit ServedDishHandler(IsActive isLevelActive);

private:
    void OnServed() { ServedDishes += CurLevelActive(); }
};

class ServedVisitorsHandler final : public LevelCounter {
public:
    int32_t ServedVisitors = 0;
    std::vector<std::string> Names;  // the served guests without duplicates, the last one first

    explicit ServedVisitorsHandler(IsActive isLevelActive);

private:
    void OnItemCompleted(const Visitor_ItemCompleted& e);
};

}  // namespace Zadodir
