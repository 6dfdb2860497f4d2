#include "game/tutorial/BaseCookingTutorialHandler.h"

#include "framework/logger/Log.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/visitors/KitchenVisitorsManager.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;
using Tarvik::Contains;
using Tarvik::Log;

void BaseCookingTutorialHandler::Init() {
    When<Scene_Initialized_Post>([this](const Scene_Initialized_Post& e) {
        if (e.SceneType == SceneType::Kitchen) InitTutorial();
    });
}

void BaseCookingTutorialHandler::DeInit() {
    ContinueLevel();
    FreeFoodPlaces(true);
    DeInitTutorial();
    BaseTutorialHandler::DeInit();
}

// ---- Pausing the level -------------------------------------------------------------------------------

void BaseCookingTutorialHandler::PauseLevel() {
    PauseUpdateLevelHandler();
    PauseVisitorsTimers();
    if (KitchenVisitorsManager::Instance()) KitchenVisitorsManager::Instance()->PauseSpawnVisitor(true);
}
void BaseCookingTutorialHandler::PauseUpdateLevelHandler() {
    if (!std::exchange(_isLevelHeld, true)) Run(KeepFromBurning());
    if (LevelProcessManager::Instance()) LevelProcessManager::Instance()->PauseUpdateLevelHandler();
}
void BaseCookingTutorialHandler::PauseVisitorsTimers() {
    if (KitchenVisitorsManager::Instance()) KitchenVisitorsManager::Instance()->PauseVisitors();
}
void BaseCookingTutorialHandler::ResumeVisitorsTimers() {
    if (KitchenVisitorsManager::Instance()) KitchenVisitorsManager::Instance()->ResumeVisitors();
}

// Resumes the level only if this tutorial has paused it.
void BaseCookingTutorialHandler::ContinueLevel() {
    const Ref<LevelProcessManager> level = LevelProcessManager::Instance();
    if (!level || !level->IsLevelActive()) return;
    ResumeCookingTimers();
    if (!std::exchange(_isLevelHeld, false)) return;
    ResumeVisitorsTimers();
    if (KitchenVisitorsManager::Instance()) KitchenVisitorsManager::Instance()->ResumeSpawnVisitor(true);
    level->ContinueUpdateLevelHandler();
}

void BaseCookingTutorialHandler::PauseAllCookingTimers() {
    for (const Ref<BaseCookingPlace>& place : Engine::Scenes::Current().All<BaseCookingPlace>()) {
        const Ref<CallbackTimer> timer = place->Timer();
        if (timer && !Contains(_pausedCookingTimers, timer)) PauseCookingTimer(timer);
    }
}
void BaseCookingTutorialHandler::PauseCookingTimer(const Ref<CallbackTimer>& timer) {
    _pausedCookingTimers.push_back(timer);
    timer->PauseTimer();
}
// While this tutorial pauses the level, ready food doesn't burn.
Engine::Task BaseCookingTutorialHandler::KeepFromBurning() {
    while (_isLevelHeld) {
        for (const Ref<BaseCookingPlace>& place : Engine::Scenes::Current().All<BaseCookingPlace>()) {
            const Ref<CallbackTimer> timer = place->Timer();
            if (timer && timer->IsActive() && !timer->IsPaused() && !place->IsCooking())
                PauseCookingTimer(timer);
        }
        co_await Engine::NextFrame();
    }
}
void BaseCookingTutorialHandler::PauseCookingTimers(const std::vector<Ref<BaseCookingPlace>>& places) {
    for (const Ref<BaseCookingPlace>& place : places) {
        Ref<CallbackTimer> timer = place ? place->Timer() : nullptr;
        if (!timer || Contains(_pausedCookingTimers, timer)) continue;
        timer->Reset();
        timer = place->Timer();  // with instant cooking, the reset has already started the timer for burning
        if (timer) PauseCookingTimer(timer);
    }
}
void BaseCookingTutorialHandler::ResumeCookingTimers() {
    for (const Ref<CallbackTimer>& timer : std::exchange(_pausedCookingTimers, {}))
        if (timer) timer->PlayTimer();
}
void BaseCookingTutorialHandler::MakeReady(BaseCookingPlace& place) {
    const float seconds = place.CookingTime().Sec();
    if (place.Timer()) place.Timer()->Reset(seconds, seconds);
}

// ---- Guests ------------------------------------------------------------------------------------------

Promise<> BaseCookingTutorialHandler::FinishVisitors() {
    if (!KitchenVisitorsManager::Instance())
        return Promise<>::Rejected(Engine::Error("VisitorsManager is null"));
    PauseUpdateLevelHandler();  // a level's clock mustn't run while there is nobody to serve
    return KitchenVisitorsManager::Instance()->FinishVisitors(true);
}

bool BaseCookingTutorialHandler::SpawnSpecialVisitor(const CookingTutorialVisitorInfo& visitor) {
    return KitchenVisitorsManager::Instance() && KitchenVisitorsManager::Instance()->SpawnSpecialOrderVisitor(
                                                     true, true, visitor.OrderController, visitor.Aliases);
}

Promise<> BaseCookingTutorialHandler::SpawnVisitors(std::vector<CookingTutorialVisitorInfo> visitors) {
    const auto fail = [name = TutorialName()](std::string_view why) {
        const std::string message = Engine::Format("[{0}] {1}", name, why);
        Log::TraceError(GameLogTag::Tutorial, message);
        return Engine::Error(message);
    };
    if (visitors.empty()) return Promise<>::Rejected(fail("visitors is empty"));
    if (IsActiveOtherTutorial()) return Promise<>::Rejected(Engine::Error("another tutorial has its guests"));
    Promise<> seated;
    const auto seat = [this, visitors, seated, fail] {
        Run(ContinueUnlessBegun());
        if (std::ranges::any_of(FindVisitorOrderControllers(),
                                [](const auto& each) { return !each->IsFree(); }))
            return seated.Reject(Engine::Error("other guests were faster"));
        for (const CookingTutorialVisitorInfo& visitor : visitors)
            if (!SpawnSpecialVisitor(visitor)) return seated.Reject(fail("visitors spawn error"));
        seated.Resolve();
    };
    const Promise<> left = FinishVisitors();
    WhenDone(left, seat);
    left.Catch([seated, fail](const std::exception& failure) { seated.Reject(fail(failure.what())); });
    return seated;
}

Engine::Task BaseCookingTutorialHandler::ContinueUnlessBegun() {
    co_await Engine::NextFrame();
    while (IsActiveOtherTutorial()) {  // the other tutorial may have paused the level, too
        co_await Engine::NextFrame();
    }
    if (!IsTutorialActive()) ContinueLevel();
}

BaseCookingTutorialHandler::Seats BaseCookingTutorialHandler::FindVisitorOrderControllers() {
    Seats seats = Engine::Scenes::Current().All<VisitorOrderController>();
    std::ranges::stable_sort(seats, {}, [](const auto& seat) { return seat->Owner().Position().X; });
    return seats;
}

Engine::Task BaseCookingTutorialHandler::KeepPatience(Ref<VisitorOrderController> seat, float share) {
    while (seat && !seat->Timer()) {
        co_await Engine::NextFrame();
    }
    if (!seat) co_return;
    const float interval = seat->Timer()->TimerState().Interval;
    seat->Timer()->Reset((1 - share) * interval, interval);
    seat->Timer()->PauseTimer();
    while (seat && seat->Timer() && seat->Timer()->IsActive()) {
        seat->ShowMood();  // the emotion ends by itself after a moment
        co_await Engine::NextFrame();
    }
}

void BaseCookingTutorialHandler::TeachTap(const Ref<BaseCookingPlace>& place,
                                          const Ref<VisitorOrderController>& seat, const std::string& dish) {
    WhenDone(SpawnVisitors({{seat, {dish}}}), [=, this] {
        if (!TryStartStep(0, At(place, seat))) return;
        PauseUpdateLevelHandler();
        if (place->IsCooking()) MakeReady(*place);  // of a machine that cooks by itself
        When(place->Place()->OnTap, [this] { TryCompleteTutorial(false); });
    });
}

// ---- Food --------------------------------------------------------------------------------------------

bool BaseCookingTutorialHandler::TrySpawnFoods(const std::vector<TutorialSpawnFoodInfo>& foods) {
    if (IsActiveOtherTutorial()) return false;
    for (const TutorialSpawnFoodInfo& info : foods) {
        // Once the place has been freed, the end of the tutorial doesn't free it again.
        if (!Contains(_spawnedFoods, info.FoodPlace, &TutorialSpawnFoodInfo::FoodPlace))
            When(info.FoodPlace->OnPlaceFreed, [this](const Ref<Zadodir::FoodPlace>& freed) {
                return std::erase_if(_spawnedFoods, [&](auto& known) { return known.FoodPlace == freed; }) >
                       0;
            });
        bool isOwn = false;  // the tutorial has put food on this place
        for (const std::string& food : info.Foods) {
            if (!info.FoodPlace->TryCombine(FoodModel(food))) return FreeFoodPlaces(false), false;
            if (!std::exchange(isOwn, true)) _spawnedFoods.push_back(info);
        }
    }
    return true;
}

void BaseCookingTutorialHandler::FreeFoodPlaces(bool isTutorialCompleted) {
    for (const TutorialSpawnFoodInfo& info : std::exchange(_spawnedFoods, {}))
        if (info.FoodPlace && (info.FreeAfterTutorialCompleted || !isTutorialCompleted))
            info.FoodPlace->FreePlace(true);
}

// ---- Machines and foods of the level -----------------------------------------------------------------

Ref<FoodProvider> BaseCookingTutorialHandler::FindUnlockedFoodProvider(
    const std::vector<FoodProviderDescription>& descriptions, std::string_view foodName) {
    for (const FoodProviderDescription& description : descriptions)
        if (description.Provider && description.Provider->FoodName() == foodName &&
            IsFoodProviderUnlocked(*description.Provider))
            return description.Provider;
    return nullptr;
}

bool BaseCookingTutorialHandler::IsFoodProviderUnlocked(const FoodProvider& provider) {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    return upgrades && !provider.FoodName().empty() &&
           upgrades->IsUpgradeOpened(upgrades->GetFoodUpgrade(provider.FoodName()));
}

}  // namespace Zadodir
