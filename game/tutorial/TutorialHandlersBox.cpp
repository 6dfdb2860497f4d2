#include "game/tutorial/TutorialHandlersBox.h"

#include "game/tutorial/handlers/BoosterTutorials.h"
#include "game/tutorial/handlers/CookingTutorials.h"
#include "game/tutorial/handlers/FirstPlayTutorials.h"
#include "game/tutorial/handlers/KitchenFeatureTutorials.h"
#include "game/tutorial/handlers/LevelOutcomeTutorials.h"
#include "game/tutorial/handlers/LimitTutorials.h"
#include "game/tutorial/handlers/MetaTutorials.h"
#include "game/tutorial/handlers/TreasureGameTutorial.h"
#include "game/tutorial/handlers/UpgradeTutorials.h"

namespace Zadodir {

using Engine::Ref;

template <class... Handlers>
struct List {};

TutorialHandlersBox::TutorialHandlersBox() {
    const auto add = [this]<class... Handlers>(List<Handlers...>) {
        (AddTutorialHandler(Engine::MakeOwned<Handlers>()), ...);
    };
    add(List<OutOfEnergyTutorialHandler, ThrowingAwayTutorialHandler, LevelGoalNotReachedTutorialHandler,
             LevelLimitViolatedTutorialHandler, LevelLostTutorialHandler, PuzzleChunkUnlockedTutorialHandler,
             SponsorRewardTutorialHandler, FirstAdditionalTimeTutorialHandler,
             FirstAdditionalVisitorsTutorialHandler, BoosterPartsTutorialHandler, BlogUnlockTutorialHandler,
             FirstWinTutorialHandler, FirstTaskGuideTutorialHandler, FirstTaskPrestigeTutorialHandler,
             FirstStartKitchenTutorialHandler, FirstTaskTutorialHandler, FirstTask1TutorialHandler,
             EggsAndJuiceTutorialHandler, EggsAndTomatoesTutorialHandler, EggsAndBaconTutorialHandler,
             PremiumImprovementTutorialHandler, FirstUpgradeTutorialHandler, FirstFaileUpgradeTutorialHandler,
             FirstFaileUpgrade1TutorialHandler, FirstFaileUpgrade2TutorialHandler,
             FirstUpgrade_KitchenTutorialHandler, ComboTutorialHandler, WaitingCustomersTutorialHandler,
             BurnLimitTutorialHandler, NoOvercookTutorialHandler, OvenTutorialHandler,
             NoOvercook_KitchenTutorialHandler, MuffinsTutorialHandler, TimerLevelTutorialHandler,
             LikeLevelTutorialHandler, TastyTimeTutorialHandler, VisitorLimitTutorialHandler,
             InstantCookingTutorialHandler, InstantCooking_KitchenTutorialHandler, ChangeStyleTutorialHandler,
             HardLevelTutorialHandler, TrashLimitTutorialHandler, DoubleIncomeTutorialHandler,
             DoubleIncome_KitchenTutorialHandler, SuperHardLevelTutorialHandler, WaiterTutorialHandler,
             SelectNewEpisodeTutorialHandler, PizzaCookingTutorialHandler, IceCreamCookingTutorialHandler,
             MilkshakeCookingTutorialHandler, SaladCookingTutorialHandler, LemonadeCookingTutorialHandler,
             SoupCookingTutorialHandler, WaffleCookingTutorialHandler, CocoaCookingTutorialHandler,
             PastaCookingTutorialHandler, PineappleTutorialHandler, FruitIceTutorialHandler,
             PaellaCookingTutorialHandler, TreasureGameTutorialHandler>());
}

void TutorialHandlersBox::AddTutorialHandler(Engine::Owned<BaseTutorialHandler> handler) {
    _handlers.push_back(std::move(handler));
}

Ref<BaseTutorialHandler> TutorialHandlersBox::ActiveHandler() const {
    const auto found = std::ranges::find_if(_handlers, [](auto& each) { return each->IsTutorialActive(); });
    return found == _handlers.end() ? nullptr : found->get();
}

Ref<BaseTutorialHandler> TutorialHandlersBox::FindHandler(const std::string& tutorialName,
                                                          const std::string& restaurant) const {
    const auto found = std::ranges::find_if(_handlers, [&](auto& each) {
        return each->TutorialName() == tutorialName && each->Restaurant() == restaurant;
    });
    return found == _handlers.end() ? nullptr : found->get();
}

void TutorialHandlersBox::DeInitTutorials() {
    for (const auto& handler : _handlers) handler->DeInitHandler();
}
void TutorialHandlersBox::DeInit() {
    DeInitTutorials();
    _handlers.clear();
}

}  // namespace Zadodir
