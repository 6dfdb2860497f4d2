// Words that change with their number: "3 [guest|guests]".
#pragma once

#include <string>
#include <string_view>

#include "engine/platform/Device.h"

namespace Zadodir {

// Of each "[one|many]" stays the form that goes with the number before it. Russian has three: one, a few, many.
std::string ChoosePlurals(std::string_view text, Engine::SystemLanguage language);

}  // namespace Zadodir
