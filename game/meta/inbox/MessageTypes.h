// The types of letters in the inbox, and the actions of the button below a letter.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM_AS(MessageType, .LowerCase(), None = 0, Letter = 1, Tech = 2, Warn = 3, Info = 4, Social = 5)
NAMED_ENUM_AS(MessageActionType, .LowerCase(), None = 0, Reward = 1, Navigation = 2, Url = 3, OpenWindow = 4)

}  // namespace Zadodir
