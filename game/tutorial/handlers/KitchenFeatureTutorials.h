// Tutorials about boosters during a level, combos, impatient guests, and levels against the clock.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/tutorial/BaseCookingTutorialHandler.h"

namespace Zadodir {

class BaseInLevelBoostUI;

// The tutorial of a booster that is used during a level.
class InLevelBoosterTutorialHandler : public BaseCookingTutorialHandler {
protected:
    static constexpr int32_t BoostersAmount = 2;

    InLevelBoosterTutorialHandler(std::string name, BoosterType type)
        : BaseCookingTutorialHandler(std::move(name), "Daybreak"), _type(type) {}

    bool IsUnlocked() const;
    Engine::Ref<BaseInLevelBoostUI> FindBoost() const;
    void GiveBoosters() const;
    // Hides the tutorial and continues the level while the booster works.
    template <class RunsOut>
    void LetItWork();

    const BoosterType _type;
};

// Shows that any dish makes a guest happy while this booster works.
class TastyTimeTutorialHandler final : public InLevelBoosterTutorialHandler {
public:
    // The guest's patience is set to this fraction.
    static constexpr float StartVisitorPercent = 0.15f;
    static constexpr float DelayBeforePauseBooster = 1.5f;  // in seconds

    TastyTimeTutorialHandler() : InLevelBoosterTutorialHandler("TastyTime", BoosterType::TastyTime) {}

protected:
    void InitTutorial() override;

private:
    void Begin(const Engine::Ref<VisitorOrderController>& seat, const Engine::Ref<BaseCookingPlace>& juice,
               const Engine::Ref<CookingPlaceGroup>& juices);
};

// Lets the waiter serve three dishes that are ready.
class WaiterTutorialHandler final : public InLevelBoosterTutorialHandler {
public:
    WaiterTutorialHandler() : InLevelBoosterTutorialHandler("Waiter", BoosterType::Waiter) {}

protected:
    void InitTutorial() override;

private:
    void Begin();
};

// Lets the player serve three dishes one after the other.
class ComboTutorialHandler final : public BaseCookingTutorialHandler {
public:
    ComboTutorialHandler() : BaseCookingTutorialHandler("Combo", "Daybreak") {}

protected:
    void InitTutorial() override;
};

// Teaches to serve first whoever has waited longest.
class WaitingCustomersTutorialHandler final : public BaseCookingTutorialHandler {
public:
    static constexpr float AngryVisitorPercent = 0.25f;

    WaitingCustomersTutorialHandler() : BaseCookingTutorialHandler("WaitingCustomers", "Daybreak") {}

protected:
    void InitTutorial() override;
};

class TimerLevelTutorialHandler final : public BaseCookingTutorialHandler {
public:
    TimerLevelTutorialHandler() : BaseCookingTutorialHandler("TimerLevel", "Daybreak") {}

protected:
    void InitTutorial() override;
};

}  // namespace Zadodir
