// All avatars and frames, and how the player gets them.
#pragma once

#include "framework/configs/IConfig.h"
#include "game/core/basics/CoreTypes.h"
#include "game/meta/vanity/VanityItemId.h"

namespace Zadodir {

struct VanityUnlockItem {
    std::string Name;
    VanityItemAppearanceType ViewType = VanityItemAppearanceType::Default;
    UnlockCondition UnlockConditionType = UnlockCondition::Common;
    std::string ConditionValue;  // a restaurant, an event or a currency, depending on the condition
    int32_t Price = 0;           // only for premium items

    VanityItemType Type = VanityItemType::Avatar;  // set according to the list that has the item
    CurrencyType Currency = CurrencyType::Unknown;

    Zadodir::VanityItemId VanityItemId() const { return {ViewType, Name, Type}; }

    static void Describe(Engine::Fields<VanityUnlockItem>& f);
};

struct VanityItemConfig final : Tarvik::Config<VanityItemConfig> {
    std::vector<VanityUnlockItem> Avatars, Frames;

    static void Describe(Engine::Fields<VanityItemConfig>& f);
    void OnAfterParsing();
};

}  // namespace Zadodir
