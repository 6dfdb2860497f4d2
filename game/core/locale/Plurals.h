// Chooses the form of a word by its number: "3 [guest|guests]".
#pragma once

#include <string>
#include <string_view>

#include "engine/platform/Device.h"

namespace Zadodir {

// Replaces each "[one|many]" by the form for the number before it. Russian has three: one, a few, many.
std::string ChoosePlurals(std::string_view text, Engine::SystemLanguage language);

}  // namespace Zadodir
