// Tutorials about other features of the kitchen, each when it first appears.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/tutorial/BaseCookingTutorialHandler.h"

namespace Zadodir {

class BaseInLevelBoostUI;

// The tutorial of a booster that is used during a level. The player gets two.
class InLevelBoosterTutorialHandler : public BaseCookingTutorialHandler {
protected:
    static constexpr int32_t BoostersAmount = 2;

    InLevelBoosterTutorialHandler(std::string name, BoosterType type)
        : BaseCookingTutorialHandler(std::move(name), "Daybreak"), _type(type) {}

    bool IsUnlocked() const;
    Engine::Ref<BaseInLevelBoostUI> FindBoost() const;
    void GiveBoosters() const;
    // The player watches the booster's effect, and then reads the last text.
    template <class RunsOut>
    void LetItWork();

    const BoosterType _type;
};

// A guest is about to leave, and the booster helps to serve him.
class TastyTimeTutorialHandler final : public InLevelBoosterTutorialHandler {
public:
    // Starts when this fraction of the guest's patience is left.
    static constexpr float StartVisitorPercent = 0.15f;
    static constexpr float DelayBeforePauseBooster = 1.5f;  // in seconds

    TastyTimeTutorialHandler() : InLevelBoosterTutorialHandler("TastyTime", BoosterType::TastyTime) {}

protected:
    void InitTutorial() override;

private:
    void Begin(const Engine::Ref<VisitorOrderController>& seat, const Engine::Ref<BaseCookingPlace>& juice,
               const Engine::Ref<CookingPlaceGroup>& juices);
};

// Three dishes are ready, and the waiter serves them all.
class WaiterTutorialHandler final : public InLevelBoosterTutorialHandler {
public:
    WaiterTutorialHandler() : InLevelBoosterTutorialHandler("Waiter", BoosterType::Waiter) {}

protected:
    void InitTutorial() override;

private:
    void Begin();
};

// Three dishes are served in quick succession.
class ComboTutorialHandler final : public BaseCookingTutorialHandler {
public:
    ComboTutorialHandler() : BaseCookingTutorialHandler("Combo", "Daybreak") {}

protected:
    void InitTutorial() override;
};

// Two guests have ordered the same dish, and one of them is about to leave.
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
