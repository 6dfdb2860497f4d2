// Formats amounts, prices and the kitchen's clock, and has the tags for pictures in texts.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "framework/utils/TimeDelta.h"
#include "game/core/basics/CoreTypes.h"
#include "game/core/basics/KitchenTypes.h"

namespace Zadodir {

class TextFormatHelper {
public:
    static constexpr const char* Star = R"(<sprite="icon_resource_star" name="icon_resource_star">)";
    static constexpr const char* Coin = R"(<sprite="icon_resource_coin" name="icon_resource_coin">)";
    static constexpr const char* Hard = R"(<sprite="icon_resource_hard" name="icon_resource_hard">)";
    static constexpr const char* Soft = R"(<sprite="icon_resource_soft" name="icon_resource_soft">)";
    static constexpr const char* BoosterPart = R"(<sprite="icon_puzzle"  name="icon_puzzle">)";
    static constexpr const char* Energy = R"(<sprite="icon_resource_energy" name="icon_resource_energy">)";
    static constexpr const char* EpisodeLock = R"(<sprite="icon_episode_lock" index=0>)";
    static constexpr const char* GoalDish = R"(<sprite="Goal_dishes" name="Goal_dishes">)";
    static constexpr const char* GoalLike = R"(<sprite="Goal_likes" name="Goal_likes">)";
    static constexpr const char* GoalMoney = R"(<sprite="Goal_money" name="Goal_money">)";
    static constexpr const char* LevelTypeVisitors = R"(<sprite="Goal_people" name="Goal_people">)";
    static constexpr const char* LevelTypeTime = R"(<sprite="Goal_time" name="Goal_time">)";
    static constexpr const char* Timer = LevelTypeTime;
    static constexpr const char* Portions = GoalDish;

    static const std::map<LevelLimitType, std::string> LevelLimitIcons;

    static std::string DefaultSpriteString(std::string_view name);
    static std::string Grouped(int32_t amount);  // writes 7 000 and 1 250 000, but 1000 and 1000 000
    static std::string LevelTypeIcon(LevelType type);
    // The currency's picture and the price, kept on one line.
    static std::string Price(CurrencyType type, int32_t price);
    // "02:05"; full hours are left out.
    static std::string PrettyKitchenTimer(Tarvik::TimeDelta timeDelta);
};

}  // namespace Zadodir
