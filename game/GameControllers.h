// Every piece of the player's state: its key in the saved documents, its name in GameState, its class. They
// are made and called in this order; neither the order nor a key may change, because the players' files hold
// them.
#pragma once

// Takes the name of a macro with three parameters and calls it once for each row, so one list
// yields the numbers, the accessors and the creation of the controllers. Nothing stands between
// the rows: the macro passed in must bring its own comma or semicolon. NAME and CLASS differ in
// two rows, "state" and "difficulty_manager". A new controller goes at the end, needs a
// constructor that takes the `GameState`, and its header must be included in GameControllers.cpp.
// A `//` comment inside the list would swallow the rows after it, because the backslashes join the
// lines first.
#define GAME_CONTROLLERS(CONTROLLER)                                                        \
    CONTROLLER("geo", GeoInformationController, GeoInformationController)                   \
    CONTROLLER("time", TimeController, TimeController)                                      \
    CONTROLLER("version", VersionController, VersionController)                             \
    CONTROLLER("cloud", CloudController, CloudController)                                   \
    CONTROLLER("state", StateController, PlayerStateController)                             \
    CONTROLLER("pause", PauseController, PauseController)                                   \
    CONTROLLER("locale", LocaleController, LocaleController)                                \
    CONTROLLER("defs", DefsController, DefsController)                                      \
    CONTROLLER("scene", SceneController, SceneController)                                   \
    CONTROLLER("bundle", BundleController, BundleController)                                \
    CONTROLLER("progress", ProgressController, ProgressController)                          \
    CONTROLLER("currency", CurrencyController, CurrencyController)                          \
    CONTROLLER("rewards", RewardsController, RewardsController)                             \
    CONTROLLER("boosters", BoostersController, BoostersController)                          \
    CONTROLLER("energy", EnergyController, EnergyController)                                \
    CONTROLLER("kitchen", KitchenController, KitchenController)                             \
    CONTROLLER("visitors", VisitorsController, VisitorsController)                          \
    CONTROLLER("sound", SoundController, SoundController)                                   \
    CONTROLLER("level", LevelController, LevelController)                                   \
    CONTROLLER("prefabs", PrefabsController, PrefabsController)                             \
    CONTROLLER("upgrades", UpgradesController, UpgradesController)                          \
    CONTROLLER("tutorials", TutorialsController, TutorialsController)                       \
    CONTROLLER("tasks", TasksController, TasksController)                                   \
    CONTROLLER("dialogs", DialogsController, DialogsController)                             \
    CONTROLLER("improvement", ImprovementController, ImprovementController)                 \
    CONTROLLER("purchases", PurchasesController, PurchasesController)                       \
    CONTROLLER("network", NetworkController, NetworkController)                             \
    CONTROLLER("analytics", AnalyticsController, AnalyticsController)                       \
    CONTROLLER("abtest", AbTestController, AbTestController)                                \
    CONTROLLER("daily_reward", DailyRewardController, DailyRewardController)                \
    CONTROLLER("inbox", InboxController, InboxController)                                   \
    CONTROLLER("helpshift", HelpshiftController, HelpshiftController)                       \
    CONTROLLER("prestige", PrestigeLevelController, PrestigeLevelController)                \
    CONTROLLER("ads", AdvertisementController, AdvertisementController)                     \
    CONTROLLER("ratedialog", RateDialogController, RateDialogController)                    \
    CONTROLLER("notifications", NotificationsController, NotificationsController)           \
    CONTROLLER("subscribers_event", SubscribersEventController, SubscribersEventController) \
    CONTROLLER("autobalance", AutobalanceController, AutobalanceController)                 \
    CONTROLLER("vibration", VibrationController, VibrationController)                       \
    CONTROLLER("player_info", PlayerInfoController, PlayerInfoController)                   \
    CONTROLLER("vanity", VanityItemsController, VanityItemsController)                      \
    CONTROLLER("strike_event", StrikeEventController, StrikeEventController)                \
    CONTROLLER("triple_tap", TripleTapController, TripleTapController)                      \
    CONTROLLER("tournaments", TournamentsController, TournamentsController)                 \
    CONTROLLER("star_tournament", StarTournamentController, StarTournamentController)       \
    CONTROLLER("blog", BlogController, BlogController)                                      \
    CONTROLLER("difficulty_manager", DiffIntegralController, DifficultyIntegralController)  \
    CONTROLLER("special_offers", SpecialOffersController, SpecialOffersController)
