// Lists the controllers of the player's state, and the records that they save.
#include "game/ads/AdvertisementController.h"
#include "game/analytics/AnalyticsController.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/abtests/AbTestController.h"
#include "game/core/bundles/BundleController.h"
#include "game/core/bundles/PrefabsController.h"
#include "game/core/configs/DefsController.h"
#include "game/core/device/NetworkController.h"
#include "game/core/device/VibrationController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/GeoInformationController.h"
#include "game/core/player/PlayerInfoController.h"
#include "game/core/player/PrestigeLevelController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/sound/SoundController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/core/time/TimeController.h"
#include "game/core/version/VersionController.h"
#include "game/kitchen/balance/AutobalanceController.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/kitchen/visitors/VisitorsController.h"
#include "game/meta/account/HelpshiftController.h"
#include "game/meta/account/RateDialogController.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/daily/DailyRewardController.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/events/star_tournament/StarTournamentController.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/inbox/InboxController.h"
#include "game/meta/notifications/NotificationsController.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/SpecialOffersController.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/meta/vanity/VanityItemsController.h"
#include "game/room/dialogs/DialogsController.h"
#include "game/room/improvements/ImprovementController.h"
#include "game/room/tasks/TasksController.h"
#include "game/tutorial/TutorialsController.h"

namespace Zadodir {

namespace {

template <class T>
void Named(std::string_view name) {
    Engine::Types::Add<T>(std::string(name) + ", Zadodir");
}

}  // namespace

// `GameState` creates and calls the controllers in this order. The keys must never change, because players'
// files contain them.
void GameState::AddControllers() {
    Make<GeoInformationController>("geo");
    Make<TimeController>("time");
    Make<VersionController>("version");
    Make<CloudController>("cloud");
    Make<PlayerStateController>("state");
    Make<PauseController>("pause");
    Make<LocaleController>("locale");
    Make<DefsController>("defs");
    Make<SceneController>("scene");
    Make<BundleController>("bundle");
    Make<ProgressController>("progress");
    Make<CurrencyController>("currency");
    Make<RewardsController>("rewards");
    Make<BoostersController>("boosters");
    Make<EnergyController>("energy");
    Make<KitchenController>("kitchen");
    Make<VisitorsController>("visitors");
    Make<SoundController>("sound");
    Make<LevelController>("level");
    Make<PrefabsController>("prefabs");
    Make<UpgradesController>("upgrades");
    Make<TutorialsController>("tutorials");
    Make<TasksController>("tasks");
    Make<DialogsController>("dialogs");
    Make<ImprovementController>("improvement");
    Make<PurchasesController>("purchases");
    Make<NetworkController>("network");
    Make<AnalyticsController>("analytics");
    Make<AbTestController>("abtest");
    Make<DailyRewardController>("daily_reward");
    Make<InboxController>("inbox");
    Make<HelpshiftController>("helpshift");
    Make<PrestigeLevelController>("prestige");
    Make<AdvertisementController>("ads");
    Make<RateDialogController>("ratedialog");
    Make<NotificationsController>("notifications");
    Make<SubscribersEventController>("subscribers_event");
    Make<AutobalanceController>("autobalance");
    Make<VibrationController>("vibration");
    Make<PlayerInfoController>("player_info");
    Make<VanityItemsController>("vanity");
    Make<StrikeEventController>("strike_event");
    Make<TripleTapController>("triple_tap");
    Make<TournamentsController>("tournaments");
    Make<StarTournamentController>("star_tournament");
    Make<BlogController>("blog");
    Make<DifficultyIntegralController>("difficulty_manager");
    Make<SpecialOffersController>("special_offers");
}

// Names the records of saved documents. These names must never change, because players' files contain them.
void GameState::NameRecords() {
#define NAMED(RECORD) Named<RECORD>("Zadodir.Core.Controller.State." #RECORD)
    NAMED(GeoInformationControllerState);
    NAMED(TimeControllerState);
    NAMED(PlayerStateControllerState);
    NAMED(PlayerStateControllerLocalState);
    NAMED(LocaleControllerState);
    NAMED(ProgressControllerState);
    NAMED(CurrencyControllerState);
    NAMED(RewardsControllerState);
    NAMED(BoostersControllerState);
    NAMED(EnergyControllerState);
    NAMED(VisitorsControllerState);
    NAMED(SoundControllerState);
    NAMED(LevelControllerState);
    NAMED(UpgradesControllerState);
    NAMED(TutorialsControllerState);
    NAMED(TasksControllerState);
    NAMED(DialogsControllerState);
    NAMED(ImprovementControllerState);
    NAMED(PurchasesControllerState);
    NAMED(AnalyticsControllerState);
    NAMED(AbTestControllerState);
    NAMED(DailyRewardControllerState);
    NAMED(InboxControllerState);
    NAMED(InboxControllerLocalState);
    NAMED(PrestigeLevelControllerState);
    NAMED(AdvertisementControllerState);
    NAMED(AdvertisementControllerLocalState);
    NAMED(RateDialogControllerState);
    NAMED(NotificationsControllerState);
    NAMED(SubscribersEventControllerState);
    NAMED(AutobalanceControllerState);
    NAMED(VibrationControllerState);
    NAMED(PlayerInfoState);
    NAMED(VanityItemsControllerState);
    NAMED(StrikeEventControllerState);
    NAMED(TripleTapControllerState);
    NAMED(TournamentsControllerState);
    NAMED(TournamentsControllerLocalState);
    NAMED(StarTournamentControllerState);
    NAMED(StarTournamentControllerLocalState);
#undef NAMED
    Named<BlogControllerState>("Zadodir.Core.Controller.BlogControllerState");
    Named<DifficultyIntegralInfo>("Zadodir.Kitchen.Difficulty.DifficultyIntegralInfo");
    Named<LocalProgressControllerState>("LocalProgressControllerState");
}

}  // namespace Zadodir
