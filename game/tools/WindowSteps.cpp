#include "game/tools/WindowSteps.h"

#include "game/app/ForceUpdateWindow.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/meta/episodes/EndOfContentWindow.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/SpecialOffersController.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/tools/ShownTournament.h"
#include "game/tools/StepWords.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

// Windows that need more than their name to open. All others are opened by CommonWindowsHelper::Open.
static const std::map<std::string, void (*)()> OwnWays{
    {"BlogEndEpisodeWindow", [] { CommonWindowsHelper::TryShowBlogEndEpisodeWindow({}, 1200, 24, "", ""); }},
    {"BoosterWindow", [] { CommonWindowsHelper::TryShowBoosterWindow(BoosterType::Waiter, false); }},
    {"DailyRewardWindow", [] { Manager<DailyRewardManager>().ShowWindow(); }},
    {"DialogWindow", [] { Manager<DialogManager>().ShowDialog("Daybreak", "Farmer"); }},
    {"EndOfContentWindow",
     [] {
         CommonWindowsHelper::ShowWindow<EndOfContentWindow>([](EndOfContentWindow& window) {
             window.Setup("Daybreak");
             window.Controller()->Show();
         });
     }},
    {"ErrorWindow",
     [] { CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::NetworkUnavailable, "", "", true); }},
    {"ForceUpdateWindow",
     [] {
         WindowManager::Current().ShowWindow<ForceUpdateWindow>([](ForceUpdateWindow& window) {
             window.Setup("", ForceUpdateReason::NewerVersionRecommended, {});
         });
     }},
    {"ImprovementWindow", [] { Manager<ImprovementManager>().ShowImprovementWindow("Tables"); }},
    {"LoseLastChanceWindow", [] { Manager<LevelProcessManager>().ShowLastChanceWindowByTime(); }},
    {"NameWindow", [] { CommonWindowsHelper::TryShowNameWindow(true, {}); }},
    {"PurchaseConfirmWindow",
     [] {
         const int32_t coins =
             GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft);
         CommonWindowsHelper::TryShowPurchaseConfirmWindow("ConfirmUpgrade", {coins + 300, 0},
                                                           [] { return true; });
     }},
    {"PurchaseErrorWindow",
     [] {
         const SharedPurchase gems =
             GameState::Instance().Get<PurchasesController>().FindPurchase("GemsChest");
         CommonWindowsHelper::TryShowPurchaseErrorWindow(gems, PurchaseFailReason::PurchaseDeferred);
     }},
    {"SpecialOfferWindow",
     [] {
         CommonWindowsHelper::TryShowSpecialOfferWindow(
             GameState::Instance().Get<SpecialOffersController>().GetSpecialOfferOfOfferName("welcome"));
     }},
    {"OfferClosingConfirmationWindow",
     [] {
         CommonWindowsHelper::TryShowOfferClosingConfirmationWindow(
             GameState::Instance().Get<SpecialOffersController>().GetSpecialOfferOfOfferName("welcome"));
     }},
    {"PauseWindow", [] { Manager<LevelProcessManager>().ShowPauseWindow(); }},
    {"StartLevelWindow", [] { Manager<BaseLevelManager>().ShowStartLevelWindow(); }},
    {"VisitorPreviewWindow", [] { CommonWindowsHelper::TryShowVisitorsPreviewWindow("Painter"); }},
};

// Starts a tournament of each kind, which the tournaments' windows then show.
static void BeginTournaments(const Words& words) {
    const int competitors = ReadNumber(words[0]), before = ReadNumber(words[1]), now = ReadNumber(words[2]);
    Manager<CustomizationManager>().SetNameWindowAsViewed();
    ShownTournament::Begin(competitors, now).Seen = before;
    ShownStarTournament::Begin(competitors, now).Seen = before;
}

static void Need(const Words& words) {
    Manager<CurrencyManager>().ShowCurrencyStoreWindow(Engine::ReadEnum<CurrencyType>(words[0]),
                                                       ReadNumber(words[1]));
}

static void OpenWindow(const Words& words) {
    if (!WindowContentSetup::Find(words[0])) throw Engine::Error("there is no such window");
    const bool isAboutTournament = words[0].find("Tournament") != std::string::npos;
    if (isAboutTournament && !GameState::TryGetManager<ShownTournament>()) BeginTournaments({"30", "0", "6"});
    const auto own = OwnWays.find(words[0]);
    own != OwnWays.end() ? own->second() : CommonWindowsHelper::Open(words[0]);
}

std::vector<Engine::ScenarioStep> WindowSteps() {
    return {{"open", 1, &OpenWindow}, {"need", 2, &Need}, {"tournaments", 3, &BeginTournaments}};
}

}  // namespace Zadodir
