// Base of tutorials in the kitchen, which can pause the level and seat guests with chosen orders.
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

    virtual void InitTutorial() = 0;  // called after a kitchen has been set up
    virtual void DeInitTutorial() {}

    void Init() override;
    void DeInit() override;

    // ---- Pausing the level
    void PauseLevel();  // pauses the level's clock and the guests
    void PauseUpdateLevelHandler();
    void PauseVisitorsTimers();
    void ResumeVisitorsTimers();
    void ContinueLevel();
    // Resumes the level in the next frame or later, unless this tutorial has begun by then.
    Engine::Task ContinueUnlessBegun();
    void PauseAllCookingTimers();
    // Sets the timers back to 0 before it pauses them.
    void PauseCookingTimers(const std::vector<Engine::Ref<BaseCookingPlace>>& places);
    void ResumeCookingTimers();
    static void MakeReady(BaseCookingPlace& place);  // finishes cooking the food on this place

    // ---- Guests
    Engine::Promise<> FinishVisitors();
    Engine::Promise<> SpawnVisitors(std::vector<CookingTutorialVisitorInfo> visitors);
    bool SpawnSpecialVisitor(const CookingTutorialVisitorInfo& visitor);
    static Seats FindVisitorOrderControllers();  // all seats from left to right
    // Leaves the guest this share of his patience, and pauses it.
    Engine::Task KeepPatience(Engine::Ref<VisitorOrderController> seat, float share);

    // Points at a machine's place and at a guest who wants the dish, until the player taps the place.
    void TeachTap(const Engine::Ref<BaseCookingPlace>& place, const Engine::Ref<VisitorOrderController>& seat,
                  const std::string& dish);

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
