#include "game/tutorial/handlers/KitchenFeatureTutorials.h"

#include "engine/object/Scene.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoosterButtons.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/boosters/InLevelBoosters.h"
#include "game/kitchen/hud/KitchenTopUI.h"
#include "game/kitchen/hud/LevelTypeUI.h"
#include "game/kitchen/level/ComboManager.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/mechanics/DefaultFryingMechanic.h"
#include "game/kitchen/mechanics/SeparatePlacesAutoCooker.h"
#include "game/kitchen/places/TapListener.h"
#include "game/kitchen/visitors/VisitorOrderController.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

using Engine::Ref;

static Ref<KitchenTopUI> Hud() {
    return Engine::Scenes::Current().Get<KitchenTopUI>();
}
static LevelId CurrentLevel() {
    const Ref<KitchenLevelManager> level = KitchenLevelManager::Instance();
    return level ? level->CurrentLevelId : LevelId::Empty;
}

static constexpr const char *FriedEggs = "FriedEggsReady", *Tomatoes = "Tomatoes";
static constexpr const char *EggsAlias = "FriedEggsAlias00", *EggsTomatoesAlias = "FriedEggsAlias04",
                            *JuiceAlias = "JuiceAlias";

// ---- Boosters during the level -----------------------------------------------------------------------

bool InLevelBoosterTutorialHandler::IsUnlocked() const {
    return BoosterManager::Instance() && BoosterManager::Instance()->IsBoosterUnlocked(_type);
}

Ref<BaseInLevelBoostUI> InLevelBoosterTutorialHandler::FindBoost() const {
    if (Hud())
        for (const Ref<BaseInLevelBoostUI>& boost : Hud()->Boosts)
            if (boost && boost->BoosterButton->BoosterType == _type) return boost;
    return nullptr;
}

void InLevelBoosterTutorialHandler::GiveBoosters() const {
    GameState::Instance().Get<BoostersController>().AddBoostersForTutorial(_type, BoostersAmount);
}

template <class RunsOut>
void InLevelBoosterTutorialHandler::LetItWork() {
    HideTutorialView();
    ContinueLevel();
    When<RunsOut>([this](const RunsOut& e) {
        if (e.Active) return false;
        PauseLevel();
        ShowTutorialView();
        return true;
    });
    WhenTapped([this] { TryCompleteTutorial(false); });
    // The level may end while the booster is still working.
    When<LevelFinished>([this] { SkipTutorial(); });
}

void TastyTimeTutorialHandler::InitTutorial() {
    const auto juice = FindUnlockedMechanic<SeparatePlacesAutoCooker>("JuiceMachine");
    const Seats seats = FindVisitorOrderControllers();
    if (!IsUnlocked() || !juice || seats.size() < 2 || juice->CookingPlaces->FryPlaces.empty()) return;
    const Ref<BaseCookingPlace> glass = juice->CookingPlaces->FryPlaces.front();
    MakeReady(*glass);
    WhenDone(SpawnVisitors({{seats[1], {EggsAlias}}}),
             [=, this, seat = seats[1]] { Begin(seat, glass, juice->CookingPlaces); });
}

void TastyTimeTutorialHandler::Begin(const Ref<VisitorOrderController>& seat,
                                     const Ref<BaseCookingPlace>& juice,
                                     const Ref<CookingPlaceGroup>& juices) {
    const Ref<BaseInLevelBoostUI> boost = FindBoost();
    const LevelId level = CurrentLevel();
    if (!BoosterManager::Instance() || level == LevelId::Empty || !boost || !TryStartStep(0, At(seat, boost)))
        return;
    BoosterManager::Instance()->SetInfiniteInLevelBoosterLevel(_type, level);
    GiveBoosters();
    Run(KeepPatience(seat, StartVisitorPercent));
    PauseUpdateLevelHandler();
    OnRelease([type = _type] {
        if (BoosterManager::Instance()) BoosterManager::Instance()->ResumeInGameBooster(type);
    });
    const Ref<SelectableBoosterButton> button = boost->BoosterButton;
    const auto used = [=, this] {
        if (!TryStartStep(1, At(juice, seat))) return false;
        Engine::TaskHandle pausing =
            After(DelayBeforePauseBooster,
                  {this, [this] { BoosterManager::Instance()->PauseInGameBooster(_type); }});
        When(juices->OnPlaceGroupTap, [=, this]() mutable {
            if (!TryStartStep(2, At(button))) return false;
            pausing.Stop();
            BoosterManager::Instance()->ResumeInGameBooster(_type);
            LetItWork<Booster_TastyTime>();
            return true;
        });
        return true;
    };
    // A click in the first half second uses the booster, but doesn't start the next step.
    AfterReal(0.5f, {this, [=, this] { WhenClicked(button, used); }});
}

void WaiterTutorialHandler::InitTutorial() {
    const auto eggs = FindUnlockedMechanic<DefaultFryingMechanic>("FriedEggsMachine");
    const auto juice = FindUnlockedMechanic<SeparatePlacesAutoCooker>("JuiceMachine");
    const Seats seats = FindVisitorOrderControllers();
    if (!IsUnlocked() || !eggs || !juice || seats.size() < 3) return;
    const PlaceGroup::Places& dishes = eggs->ReadyPlaces->AvailablePlaces();
    if (juice->CookingPlaces->FryPlaces.empty() || dishes.size() < 2 ||
        !TrySpawnFoods({{dishes[0], {FriedEggs}}, {dishes[1], {FriedEggs, Tomatoes}}}))
        return;
    MakeReady(*juice->CookingPlaces->FryPlaces.front());
    WhenDone(
        SpawnVisitors({{seats[0], {EggsAlias}}, {seats[1], {EggsTomatoesAlias}}, {seats[2], {JuiceAlias}}}),
        [this] { Begin(); });
}

void WaiterTutorialHandler::Begin() {
    const Ref<BaseInLevelBoostUI> boost = FindBoost();
    if (!BoosterManager::Instance() || CurrentLevel() == LevelId::Empty || !boost ||
        !TryStartStep(0, At(boost)))
        return;
    GiveBoosters();
    const Ref<SelectableBoosterButton> button = boost->BoosterButton;
    button->UpdateView();
    Tarvik::Log::Trace(GameLogTag::Tutorial, "add listener to button!");
    PauseUpdateLevelHandler();
    OnRelease([type = _type] {
        if (BoosterManager::Instance()) BoosterManager::Instance()->ResumeInGameBooster(type);
    });
    WhenClicked(button, [=, this] {
        if (!TryStartStep(1, At(button))) return false;
        LetItWork<Booster_Waiter>();
        return true;
    });
}

// ---- Combo -------------------------------------------------------------------------------------------

void ComboTutorialHandler::InitTutorial() {
    const Ref<ComboManager> combo = ComboManager::Instance();
    const auto eggs = FindUnlockedMechanic<DefaultFryingMechanic>("FriedEggsMachine");
    const auto juice = FindUnlockedMechanic<SeparatePlacesAutoCooker>("JuiceMachine");
    const Seats seats = FindVisitorOrderControllers();
    if (!combo || !combo->IsUnlocked() || !eggs || !juice || seats.size() < 3) return;
    const PlaceGroup::Places& dishes = eggs->ReadyPlaces->AvailablePlaces();
    const bool hasTomatoes = FindUnlockedFoodProvider(eggs->Addings, Tomatoes).IsAlive();
    std::vector<std::string> secondDish = {FriedEggs};
    if (hasTomatoes) secondDish.push_back(Tomatoes);
    if (dishes.size() < 2 || juice->CookingPlaces->FryPlaces.empty() ||
        !TrySpawnFoods({{dishes[0], {FriedEggs}}, {dishes[1], secondDish}}))
        return;
    const Ref<BaseCookingPlace> glass = juice->CookingPlaces->FryPlaces.front();
    MakeReady(*glass);
    const auto begin = [=, this, first = dishes[0], second = dishes[1]] {
        if (!TryStartStep(0, At(first, seats[2]))) return;
        const Ref<TapListener> later = second->TapListener;
        if (later) later->SetEnabled(false);  // disabled until the second step
        OnRelease([combo, later] {
            if (combo) combo->TimeScale = 1;
            if (later) later->SetEnabled(true);
        });
        PauseUpdateLevelHandler();
        combo->TimeScale = 0;
        When(first->OnTap, [=, this] {
            if (!TryStartStep(1, At(second, seats[1]))) return false;
            if (later) later->SetEnabled(true);
            return true;
        });
        When(second->OnTap, [=, this] { return TryStartStep(2, At(glass, seats[0])); });
        When(juice->CookingPlaces->OnPlaceGroupTap, [this] { return TryStartStep(3); });
        WhenTapped([this] { TryCompleteTutorial(false); });
    };
    // The guest of the first step comes before that of the second: if both want the same dish, he gets it.
    const std::string secondAlias = hasTomatoes ? EggsTomatoesAlias : EggsAlias;
    WhenDone(SpawnVisitors({{seats[0], {JuiceAlias}}, {seats[2], {EggsAlias}}, {seats[1], {secondAlias}}}),
             begin);
}

// ---- Patience and time -------------------------------------------------------------------------------

void WaitingCustomersTutorialHandler::InitTutorial() {
    const auto eggs = FindUnlockedMechanic<DefaultFryingMechanic>("FriedEggsMachine");
    const Seats seats = FindVisitorOrderControllers();
    if (!eggs || seats.size() < 2) return;
    const PlaceGroup::Places& dishes = eggs->ReadyPlaces->AvailablePlaces();
    // The second dish stays after the tutorial, as its guest is still waiting for it.
    if (dishes.size() < 2 || !TrySpawnFoods({{dishes[0], {FriedEggs}}, {dishes[1], {FriedEggs}, false}}))
        return;
    const auto begin = [=, this, dish = dishes[0], angry = seats[0]] {
        if (!TryStartStep(0, At(angry))) return;
        Run(KeepPatience(angry, AngryVisitorPercent));
        PauseUpdateLevelHandler();
        WhenTapped([=, this] {
            if (!TryStartStep(1, At(dish, angry))) return false;
            When(dish->OnTap, [this] { TryCompleteTutorial(false); });
            return true;
        });
    };
    WhenDone(SpawnVisitors({{seats[0], {EggsAlias}}, {seats[1], {EggsAlias}}}), begin);
}

void TimerLevelTutorialHandler::InitTutorial() {
    const Ref<KitchenLevelManager> level = KitchenLevelManager::Instance();
    if (!level || level->LevelType() != LevelType::Time || !Hud()) return;
    const Targets clock = At(Hud()->LevelTypeUI->LevelTypeView());
    if (!TryStartStep(0, clock)) return;
    PauseLevel();
    FinishVisitors();
    UpdateNextFrame(clock);
    WhenTapped([this] { TryCompleteTutorial(false); });
}

}  // namespace Zadodir
