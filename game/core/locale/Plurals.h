// Puts nouns in the game's texts into the form that goes with the number before them: "1 guest", "3 guests".
#pragma once

#include <string>
#include <string_view>

#include "engine/platform/Device.h"

namespace Zadodir {

// Replaces each "[guest|guests]" by the form that goes with the number before it: "3 [guest|guests]" becomes
// "3 guests". Russian texts list three forms, for 1, 2 and 5.
std::string ChoosePlurals(std::string_view text, Engine::SystemLanguage language);

}  // namespace Zadodir
