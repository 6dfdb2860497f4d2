#include "game/ui/widgets/TextFormatHelper.h"

#include "engine/core/Text.h"

namespace Zadodir {

const std::map<LevelLimitType, std::string> TextFormatHelper::LevelLimitIcons = {
    {LevelLimitType::Unknown, ""},
    {LevelLimitType::burn, DefaultSpriteString("Limit_Burn")},
    {LevelLimitType::trash, DefaultSpriteString("Limit_Trash")},
    {LevelLimitType::visitor, DefaultSpriteString("Limit_Visitor")},
};

std::string TextFormatHelper::DefaultSpriteString(std::string_view name) {
    return Engine::Format(R"(<sprite="{0}" name="{0}">)", name);
}

std::string TextFormatHelper::Price(CurrencyType type, int32_t price) {
    return Engine::Format("<nobr>{0}  {1} </nobr>", type == CurrencyType::Hard ? Hard : Coin, price);
}

std::string TextFormatHelper::Grouped(int32_t amount) {
    std::string text = std::to_string(amount);
    const size_t first = amount < 0 ? 1 : 0;
    for (size_t at = text.size(); at > first + 3;) text.insert(at -= 3, " ");
    return text;
}

std::string TextFormatHelper::LevelTypeIcon(LevelType type) {
    switch (type) {
        case LevelType::Time:
            return LevelTypeTime;
        case LevelType::Visitors:
            return LevelTypeVisitors;
        case LevelType::Unknown:
            break;
    }
    return {};
}

std::string TextFormatHelper::PrettyKitchenTimer(Tarvik::TimeDelta timeDelta) {
    const Tarvik::TimeDelta::Parts parts = timeDelta.GetParts();
    return Engine::Format("{0:D2}:{1:D2}", parts.Minutes, parts.Seconds);
}

}  // namespace Zadodir
