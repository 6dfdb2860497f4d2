// Base of tutorials in the kitchen. They can pause the level, send all guests away, seat guests with special orders,
// and put food on places. All of that is undone when the tutorial ends.
#pragma once

#include "engine/object/Scene.h"
#include "game/kitchen/mechanics/KitchenMechanic.h"
#include "game/tutorial/BaseTutorialHandler.h"

namespace Zadodir {

class CallbackTimer;
class VisitorOrderController;

struct CookingTutorialVisitorInfo {
    Engine::Ref<VisitorOrderController> OrderController;
    std::vector<std::string> Aliases;
};

struct TutorialSpawnFoodInfo {
    Engine::Ref<Zadodir::FoodPlace> FoodPlace;
    std::vector<std::string> Foods;
    bool FreeAfterTutorialCompleted = true;
};

class BaseCookingTutorialHandler : public BaseTutorialHandler {
protected:
    using BaseTutorialHandler::BaseTutorialHandler;
    using Seats = std::vector<Engine::Ref<VisitorOrderController>>;

    virtual void InitTutorial() = 0;  // called when the kitchen is set up
    virtual void DeInitTutorial() {}

    void Init() override;
    void DeInit() override;

    // ---- Pausing the level
    void PauseLevel();  // also pauses the guests
    void PauseUpdateLevelHandler();
    void PauseVisitorsTimers();
    void ResumeVisitorsTimers();
    void ContinueLevel();
    // Resumes the level if this tutorial doesn't start after the guests were sent away.
    Engine::Task ContinueUnlessBegun();
    void PauseAllCookingTimers();
    // Also sets the timers back to 0.
    void PauseCookingTimers(const std::vector<Engine::Ref<BaseCookingPlace>>& places);
    void ResumeCookingTimers();
    static void MakeReady(BaseCookingPlace& place);  // finishes cooking the food on this place

    // ---- Guests
    Engine::Promise<> FinishVisitors();
    Engine::Promise<> SpawnVisitors(std::vector<CookingTutorialVisitorInfo> visitors);
    bool SpawnSpecialVisitor(const CookingTutorialVisitorInfo& visitor);
    static Seats FindVisitorOrderControllers();  // all seats from left to right
    // Sets the guest's remaining patience, and keeps it there.
    Engine::Task KeepPatience(Engine::Ref<VisitorOrderController> seat, float share);

    // ---- Food
    bool TrySpawnFoods(const std::vector<TutorialSpawnFoodInfo>& foods);
    void FreeFoodPlaces(bool isTutorialCompleted);

    // ---- Machines and foods of the level
    template <class T>
    static Engine::Ref<T> FindUnlockedMechanic(std::string_view machineName) {
        for (const Engine::Ref<T>& machine : Engine::Scenes::Current().All<T>())
            if (machine->MachineName.Name == machineName && machine->IsMachineUnlocked()) return machine;
        return nullptr;
    }
    static Engine::Ref<FoodProvider> FindUnlockedFoodProvider(
        const std::vector<FoodProviderDescription>& descriptions, std::string_view foodName);
    static bool IsFoodProviderUnlocked(const FoodProvider& provider);

private:
    void PauseCookingTimer(const Engine::Ref<CallbackTimer>& timer);
    Engine::Task KeepFromBurning();

    bool _isLevelHeld = false;
    std::vector<Engine::Ref<CallbackTimer>> _pausedCookingTimers;
    std::vector<TutorialSpawnFoodInfo> _spawnedFoods;
};

}  // namespace Zadodir
