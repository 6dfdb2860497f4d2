// The one place that knows the classes of all controllers.
#include "game/GameControllers.h"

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
#include "game/core/state/TimeController.h"
#include "game/core/version/VersionController.h"
#include "game/kitchen/balance/AutobalanceController.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/PauseController.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/kitchen/visitors/VisitorsController.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/daily/DailyRewardController.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/inbox/InboxController.h"
#include "game/meta/notifications/NotificationsController.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/SpecialOffersController.h"
#include "game/meta/star_tournament/StarTournamentController.h"
#include "game/meta/strike_event/StrikeEventController.h"
#include "game/meta/subscribers_event/SubscribersEventController.h"
#include "game/meta/tournaments/TournamentsController.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/meta/vanity/VanityItemsController.h"
#include "game/room/dialogs/DialogsController.h"
#include "game/room/improvements/ImprovementController.h"
#include "game/room/tasks/TasksController.h"
#include "game/tools/HelpshiftController.h"
#include "game/tools/RateDialogController.h"
#include "game/tutorial/TutorialsController.h"

namespace Zadodir {

namespace {

// Numbers the controllers by their row in the list: `GeoInformationController` is 0,
// `TimeController` is 1. `AddControllers` adds them from the same list, so that a number here also
// tells the place of the controller in `GameState`.
enum Place {
#define NAME_PLACE(KEY, NAME, CLASS) NAME,
    GAME_CONTROLLERS(NAME_PLACE)
#undef NAME_PLACE
};

// Registers a record class under its text name, with ", Zadodir" added. `TimeControllerState`
// becomes "Zadodir.Core.Controller.State.TimeControllerState, Zadodir".
template <class T>
void Named(std::string_view name) {
    Engine::Types::Add<T>(std::string(name) + ", Zadodir");
}

}  // namespace

// Defines the accessors of `GameState`. The cast isn't checked at run time: it holds because the
// number and the class come from the same row. The qualifiers are needed because most rows use one
// word for both NAME and CLASS. Inside a member of `GameState` the bare word would mean the
// accessor itself, not the class or the number.
#define DEFINE_ACCESSOR(KEY, NAME, CLASS)                     \
    Zadodir::CLASS& GameState::NAME() const {                 \
        return static_cast<Zadodir::CLASS&>(At(Place::NAME)); \
    }
GAME_CONTROLLERS(DEFINE_ACCESSOR)
#undef DEFINE_ACCESSOR

void GameState::AddControllers() {
// Each controller gets the `GameState` while it is still being filled. A constructor can count
// only on controllers from rows above its own; those below haven't been added yet. `Zadodir::`
// picks the class, since the enum above has entries of the same names.
#define CREATE(KEY, NAME, CLASS) Add(KEY, std::make_unique<Zadodir::CLASS>(*this));
    GAME_CONTROLLERS(CREATE)
#undef CREATE
}

// Only these can be made from a document, and their names stand in the players' files for ever.
void GameState::NameRecords() {
// The text is made from the C++ name of the record, so renaming a class here also changes the name
// looked for in saved files. A renamed class needs its old name spelled out through `Named`, as in
// the last lines of this function.
#define NAMED(RECORD) Named<RECORD>("Zadodir.Core.Controller.State." #RECORD)
    NAMED(GeoInformationControllerState);
    NAMED(TimeControllerState);
    NAMED(PlayerStateControllerState);
    // A controller can have two records, one of them with "Local" in its name. Each is a class of
    // its own and needs its own entry.
    NAMED(PlayerStateControllerLocalState);
    NAMED(LocaleControllerState);
    NAMED(ProgressControllerState);
    NAMED(CurrencyControllerState);
    NAMED(RewardsControllerState);
    NAMED(BoostersControllerState);
    NAMED(EnergyControllerState);
    NAMED(VisitorsControllerState);
    NAMED(SoundControllerState);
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
    // The macro adds only the prefix, so the saved name ends in "PlayerInfoState", without the
    // "Controller" that the other records here have.
    NAMED(PlayerInfoState);
    NAMED(VanityItemsControllerState);
    NAMED(StrikeEventControllerState);
    NAMED(TripleTapControllerState);
    NAMED(TournamentsControllerState);
    NAMED(TournamentsControllerLocalState);
    NAMED(StarTournamentControllerState);
    NAMED(StarTournamentControllerLocalState);
#undef NAMED
    // These three don't fit the prefix of `NAMED`, so their names are written in full. This one
    // lacks the "State." part before the class name.
    Named<BlogControllerState>("Zadodir.Core.Controller.BlogControllerState");
    Named<DifficultyIntegralInfo>("Zadodir.Kitchen.Difficulty.DifficultyIntegralInfo");
    // Has no namespace at all: the registered name is "LocalProgressControllerState, Zadodir".
    Named<LocalProgressControllerState>("LocalProgressControllerState");
}

}  // namespace Zadodir
