#include "game/app/GameConfigs.h"

#include "framework/configs/ConfigsSettings.h"
#include "game/ads/AdsConfig.h"
#include "game/analytics/AnalyticsConfig.h"
#include "game/core/abtests/AbTestConfig.h"
#include "game/core/bundles/BundleConfig.h"
#include "game/core/configs/DefsConfig.h"
#include "game/core/locale/LocaleConfig.h"
#include "game/core/sound/SoundConfig.h"
#include "game/core/version/VersionConfig.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/visitors/VisitorsConfig.h"
#include "game/meta/blog/BlogConfig.h"
#include "game/meta/events/star_tournament/StarTournamentConfig.h"
#include "game/meta/events/strike/StrikeEventConfig.h"
#include "game/meta/events/subscribers/SubscribersEventConfig.h"
#include "game/meta/events/tournaments/TournamentsConfig.h"
#include "game/meta/inbox/InboxConfig.h"
#include "game/meta/shop/PurchasesConfig.h"
#include "game/meta/vanity/VanityItemConfig.h"
#include "game/room/dialogs/DialogsConfig.h"
#include "game/room/improvements/ImprovementsConfig.h"
#include "game/room/tasks/TasksConfig.h"
#include "game/tutorial/TutorialsConfig.h"

namespace Zadodir {

using Tarvik::ConfigsSettings;

template <class T>
static void Config(ConfigsSettings& settings, ConfigPack pack) {
    settings.RegisterConfig<T>(Engine::EnumName(pack));
}

void RegisterGameConfigs(ConfigsSettings& settings) {
    using enum ConfigPack;
    Config<BundleConfig>(settings, Main);
    Config<DefsConfig>(settings, Main);
    Config<AbTestConfig>(settings, Main);
    Config<SoundConfig>(settings, Main);
    Config<MusicConfig>(settings, Main);
    Config<PurchasesConfig>(settings, Main);
    Config<InboxConfig>(settings, Main);
    Config<AdsConfig>(settings, Main);
    Config<AnalyticsConfig>(settings, Main);
    Config<VanityItemConfig>(settings, Main);
    Config<BlogConfig>(settings, Main);
    Config<VisitorsConfig>(settings, Main);
    Config<KitchenBalanceConfig>(settings, Balance);
    Config<LocaleConfig>(settings, Locales);
    Config<TasksConfig>(settings, Room);
    Config<DialogsConfig>(settings, Room);
    Config<ImprovementsConfig>(settings, Room);
    Config<VersionConfig>(settings, Version);
    Config<TutorialsConfig>(settings, Tutorials);
    Config<SubscribersEventConfig>(settings, Events);
    Config<StrikeEventConfig>(settings, Events);
    Config<TournamentsConfig>(settings, Events);
    Config<StarTournamentConfig>(settings, Events);
}

}  // namespace Zadodir
