/*
 * Holds the table that pairs the name of each listed log tag with its value. The table is built
 * when it is first asked for, and all callers then share it.
 */
#include "game/core/GameLogTag.h"

namespace Zadodir {

// The rows live inside the function and not at namespace scope, so the table is ready even for
// code that runs while other global objects are still being initialized. C++ also guarantees that
// it is built only once if several threads make the first call together.
const std::vector<Engine::EnumTable::Row>& GameLogTag::Rows() {
    // Each row is written by hand, and the compiler checks only its second half: renaming a
    // constant breaks the build here, while a misspelt or outdated text goes unnoticed. Text and
    // constant should therefore change together, as in "Kitchen" and `Kitchen`. A new tag needs a
    // row of its own, or a search of this table won't find it.
    static const std::vector<Engine::EnumTable::Row> rows{{"LoadingService", LoadingService},
                                                          {"GameState", GameState},
                                                          {"Behaviour", Behaviour},
                                                          {"Starter", Starter},
                                                          {"Manager", Manager},
                                                          {"State", State},
                                                          {"SpriteSetup", SpriteSetup},
                                                          {"Window", Window},
                                                          {"Locale", Locale},
                                                          {"Utils", Utils},
                                                          {"Pool", Pool},
                                                          {"Foods", Foods},
                                                          {"Reward", Reward},
                                                          {"Ui", Ui},
                                                          {"Bundles", Bundles},
                                                          {"String", String},
                                                          {"Visitor", Visitor},
                                                          {"Kitchen", Kitchen},
                                                          {"Save", Save},
                                                          {"Room", Room},
                                                          {"Task", Task},
                                                          {"Gameplay", Gameplay},
                                                          {"Audio", Audio},
                                                          {"Progress", Progress},
                                                          {"Tutorial", Tutorial},
                                                          {"AbTest", AbTest},
                                                          {"Analytics", Analytics},
                                                          {"DailyRewards", DailyRewards},
                                                          {"Inbox", Inbox},
                                                          {"Login", Login},
                                                          {"Ads", Ads},
                                                          {"Notifications", Notifications},
                                                          {"SubsEvent", SubsEvent},
                                                          {"Autobalance", Autobalance},
                                                          {"StrikeEvent", StrikeEvent},
                                                          {"Tournaments", Tournaments},
                                                          {"Leaderboards", Leaderboards},
                                                          {"StarTournament", StarTournament},
                                                          {"Blog", Blog}};
    // Returns a reference to the one table without copying it. It stays valid until the program
    // ends its static objects, so callers may keep it, but they can't add rows through it.
    return rows;
}

}  // namespace Zadodir
