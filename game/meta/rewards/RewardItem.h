// Something that the player gets: who credits it, and how it looks.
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

    std::string Source = "other";  // for reports

    const RewardItemInfo& ItemInfo() const { return _info; }
    RewardItemType Type() const { return _info.Type; }
    const std::string& Name() const { return _info.Name; }
    int32_t Value() const { return _info.Value; }
    void OverrideValue(int32_t value) { _info.Value = value; }  // the config keeps its own

    // None when there is no picture; pending for ever when there is nothing to show.
    virtual Engine::Promise<Icon> Sprite() const = 0;
    // False when its name says nothing, and never will.
    virtual bool IsKnown() const { return true; }
    // False while nobody can credit it: it is then still due.
    virtual bool ReceiveReward() = 0;

    bool operator==(const RewardItem& other) const { return _info.IsEqualType(other._info); }
    std::string ToString() const;

private:
    RewardItemInfo _info;
};

}  // namespace Zadodir
