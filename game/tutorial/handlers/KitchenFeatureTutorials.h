// What a kitchen has beside cooking, when it first comes up.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/tutorial/BaseCookingTutorialHandler.h"

namespace Zadodir {

class BaseInLevelBoostUI;

// One of the boosters that are used while the level runs. The player gets two.
class InLevelBoosterTutorialHandler : public BaseCookingTutorialHandler {
protected:
    static constexpr int32_t BoostersAmount = 2;

    InLevelBoosterTutorialHandler(std::string name, BoosterType type)
        : BaseCookingTutorialHandler(std::move(name), "Daybreak"), _type(type) {}

    bool IsUnlocked() const;
    Engine::Ref<BaseInLevelBoostUI> FindBoost() const;
    void GiveBoosters() const;
    // The player watches it work, and then reads the last words.
    template <class RunsOut>
    void LetItWork();

    const BoosterType _type;
};

// A guest is about to leave, and the booster serves him.
class TastyTimeTutorialHandler final : public InLevelBoosterTutorialHandler {
public:
    static constexpr float StartVisitorPercent = 0.15f;     // of his patience is left
    static constexpr float DelayBeforePauseBooster = 1.5f;  // seconds

    TastyTimeTutorialHandler() : InLevelBoosterTutorialHandler("TastyTime", BoosterType::TastyTime) {}

protected:
    void InitTutorial() override;

private:
    void Begin(const Engine::Ref<VisitorOrderController>& seat, const Engine::Ref<BaseCookingPlace>& juice,
               const Engine::Ref<CookingPlaceGroup>& juices);
};

// Three dishes are ready, and he carries them all.
class WaiterTutorialHandler final : public InLevelBoosterTutorialHandler {
public:
    WaiterTutorialHandler() : InLevelBoosterTutorialHandler("Waiter", BoosterType::Waiter) {}

protected:
    void InitTutorial() override;

private:
    void Begin();
};

// Three dishes, one right after the other.
class ComboTutorialHandler final : public BaseCookingTutorialHandler {
public:
    ComboTutorialHandler() : BaseCookingTutorialHandler("Combo", "Daybreak") {}

protected:
    void InitTutorial() override;
};

// Of two guests who want the same, one can't wait any longer.
class WaitingCustomersTutorialHandler final : public BaseCookingTutorialHandler {
public:
    static constexpr float AngryVisitorPercent = 0.25f;

    WaitingCustomersTutorialHandler() : BaseCookingTutorialHandler("WaitingCustomers", "Daybreak") {}

protected:
    void InitTutorial() override;
};

// The time of a level runs.
class TimerLevelTutorialHandler final : public BaseCookingTutorialHandler {
public:
    TimerLevelTutorialHandler() : BaseCookingTutorialHandler("TimerLevel", "Daybreak") {}

protected:
    void InitTutorial() override;
};

}  // namespace Zadodir
