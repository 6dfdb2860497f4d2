#include "game/core/player/NameGenerator.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "framework/utils/Collections.h"
#include "game/core/locale/LocaleController.h"

namespace Zadodir {

static constexpr int Attempts = 20;

std::string NameGenerator::NameCodeToLocString(const std::string& code) {
    if (!IsNameCode(code)) return code;
    const std::string numbers = Engine::Replace(code, NameFormat, "");
    const auto parts = Engine::Split(numbers, '_');
    if (parts.size() < 2) return code;
    const auto translated = [](const char* key, std::string_view number) {
        int32_t index = 0;
        Engine::TryParse(number, index);
        return LocaleController::Translate(key + Engine::ToText(index));
    };
    return translated(FirstPartLocKey, parts[0]) + " " + translated(SecondPartLocKey, parts[1]);
}

NameGenerator::Variant NameGenerator::Draw() {
    Engine::Random& random = Engine::Random::Current();
    const int32_t first = random.Int(0, FirstPartCount);
    return {first, random.Int(0, SecondPartCount)};
}

std::string NameGenerator::GetNewNameCode() {
    if (_prevVariants.size() > HistoryLength) _prevVariants.pop_front();
    Variant variant = Draw();
    for (int attempt = 1; attempt < Attempts && Tarvik::Contains(_prevVariants, variant); ++attempt)
        variant = Draw();
    if (Tarvik::Contains(_prevVariants, variant))
        variant = Draw();  // after `Attempts` draws, any name will do
    else
        _prevVariants.push_back(variant);
    return Engine::Format("{0}{1}_{2}", NameFormat, variant.first, variant.second);
}

}  // namespace Zadodir
