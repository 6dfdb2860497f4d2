// Something that the player gets.
#pragma once

#include "game/meta/rewards/RewardItemInfo.h"

namespace Zadodir {

class RewardItem {
public:
    RewardItem(RewardItemInfo info, std::string source) : Source(std::move(source)), _info(std::move(info)) {}
    virtual ~RewardItem() = default;

    std::string Source;  // for reports

    RewardItemType Type() const { return _info.Type; }
    const std::string& Name() const { return _info.Name; }
    int32_t Value() const { return _info.Value; }
    void OverrideValue(int32_t value) { _info.Value = value; }

private:
    RewardItemInfo _info;
};

}  // namespace Zadodir
