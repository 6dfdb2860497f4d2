// A reward: its picture, and the way in which it is credited.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/basics/RewardItemInfo.h"

namespace Engine {
class Sprite;
}

namespace Zadodir {

class RewardItem {
public:
    using Icon = std::shared_ptr<const Engine::Sprite>;

    explicit RewardItem(RewardItemInfo info) : _info(std::move(info)) {}
    virtual ~RewardItem() = default;

    std::string Source = "other";  // where the reward comes from, for analytics

    const RewardItemInfo& ItemInfo() const { return _info; }
    RewardItemType Type() const { return _info.Type; }
    const std::string& Name() const { return _info.Name; }
    int32_t Value() const { return _info.Value; }
    void OverrideValue(int32_t value) { _info.Value = value; }

    // May resolve with null, or stay pending, if there is no picture.
    virtual Engine::Promise<Icon> Sprite() const = 0;
    // False if the reward's name doesn't exist.
    virtual bool IsKnown() const { return true; }
    // False if the reward can't be credited now; it then stays due.
    virtual bool ReceiveReward() = 0;

    bool operator==(const RewardItem& other) const { return _info.IsEqualType(other._info); }
    std::string ToString() const;

private:
    RewardItemInfo _info;
};

}  // namespace Zadodir
