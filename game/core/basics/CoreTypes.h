// Scene types, config packs, currencies and other enumerations that several parts of the game share.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM_AS(SceneType, .AnyCase(), Unknown = 0, EntryPoint = 1, Start = 2, Loading = 3, Common = 4,
              Kitchen = 5, Room = 6, StrikeEvent = 7, EpisodeLoading = 9)
NAMED_ENUM_AS(MusicSceneType, .AnyCase(), NotSupported = 0, Start = 1, Room = 2, Kitchen = 3)

// Packs of configs, each an archive of its own.
NAMED_ENUM(ConfigPack, Main = 0, Balance = 1, Locales = 2, Room = 3, Sound = 4, Version = 5, Tutorials = 6,
           Events = 7)

NAMED_ENUM(CurrencyType, Hard = 0, Soft = 1, Prestige = 2, Unknown = -1)

NAMED_ENUM_AS(ConditionType, .AnyCase(), Greater = 0, GreaterEquals = 1, Equal = 2, LessEquals = 3, Less = 4,
              None = -1)

NAMED_ENUM(ForceUpdateReason, DeprecatedClientVersion = 0, SaveFromFuture = 1, NewerVersionRecommended = 2)

}  // namespace Zadodir
