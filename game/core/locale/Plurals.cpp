#include "game/core/locale/Plurals.h"

#include <algorithm>

#include "engine/core/Text.h"

namespace Zadodir {

using Engine::SystemLanguage;

static size_t FormFor(uint64_t number, SystemLanguage language) {
    if (language == SystemLanguage::French) return number > 1;
    if (language != SystemLanguage::Russian) return number != 1;
    const uint64_t last = number % 10;
    if (number / 10 % 10 == 1 || last == 0 || last > 4) return 2;
    return last > 1;
}

static uint64_t LastNumber(std::string_view text) {
    constexpr std::string_view digits = "0123456789";
    uint64_t number = 0;
    const size_t end = text.find_last_of(digits);
    if (end == text.npos) return number;
    text = text.substr(0, end + 1);
    Engine::TryParse(text.substr(text.find_last_not_of(digits) + 1), number);
    return number;
}

std::string ChoosePlurals(std::string_view text, SystemLanguage language) {
    std::string out;
    for (size_t open; (open = text.find('[')) != text.npos;) {
        const size_t close = text.find(']', open);
        if (close == text.npos) break;
        out += text.substr(0, open);
        const std::string_view inside = text.substr(open + 1, close - open - 1);
        const auto forms = Engine::Split(inside, '|');
        if (forms.size() > 1)
            out += forms[std::min(FormFor(LastNumber(out), language), forms.size() - 1)];
        else
            out.append("[").append(inside).append("]");
        text.remove_prefix(close + 1);
    }
    return out.append(text);
}

}  // namespace Zadodir
