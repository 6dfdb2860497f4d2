// A reward that can be shown and credited. Configs and saves hold its `RewardItemInfo`.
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

    // Where the reward comes from, for analytics. Not saved while the reward is due.
    std::string Source = "other";

    const RewardItemInfo& ItemInfo() const { return _info; }
    RewardItemType Type() const { return _info.Type; }
    const std::string& Name() const { return _info.Name; }
    int32_t Value() const { return _info.Value; }
    void OverrideValue(int32_t value) { _info.Value = value; }

    // May resolve with null, or stay pending, if there is no picture.
    virtual Engine::Promise<Icon> Sprite() const = 0;
    // If false, the reward has a missing or unknown name, and is dropped instead of credited.
    virtual bool IsKnown() const { return true; }
    // False if the reward can't be credited now; it then stays due.
    virtual bool ReceiveReward() = 0;

    bool operator==(const RewardItem& other) const { return _info.IsEqualType(other._info); }
    std::string ToString() const;

private:
    RewardItemInfo _info;
};

}  // namespace Zadodir
