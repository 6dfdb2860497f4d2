// The game's own log tags; those of the framework are in LogTag.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

// Numbers the parts of the game that a log message can name as its source, as in
// `TraceErrorFormat(GameLogTag::AbTest, ...)`; the values run from 100 to 142 with gaps such as
// 102 and 115, so each name states its own.
NAMED_NUMBERS(GameLogTag, LoadingService = 100, GameState = 101, Behaviour = 103, Starter = 104,
              Manager = 105, State = 106, SpriteSetup = 107, Window = 108, Locale = 109, Utils = 110,
              Pool = 111, Foods = 112, Reward = 113, Ui = 114, Bundles = 116, String = 117, Visitor = 118,
              Kitchen = 119, Save = 120, Room = 121, Task = 122, Gameplay = 123, Audio = 125, Progress = 127,
              Tutorial = 128, AbTest = 129, Analytics = 130, DailyRewards = 131, Inbox = 132, Login = 133,
              Ads = 134, Notifications = 135, SubsEvent = 136, Autobalance = 137, StrikeEvent = 138,
              Tournaments = 139, Leaderboards = 140, StarTournament = 141, Blog = 142);

}  // namespace Zadodir
