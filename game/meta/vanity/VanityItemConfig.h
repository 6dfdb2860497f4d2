// Every avatar and frame there is, and what the player does to get it.
#pragma once

#include "framework/configs/IConfig.h"
#include "game/core/basics/CoreTypes.h"
#include "game/meta/vanity/VanityItemId.h"

namespace Zadodir {

struct VanityUnlockItem {
    std::string Name;
    VanityItemAppearanceType ViewType = VanityItemAppearanceType::Default;
    UnlockCondition UnlockConditionType = UnlockCondition::Common;
    std::string ConditionValue;  // the restaurant, the kind of event, or the currency
    int32_t Price = 0;           // of a premium one

    VanityItemType Type = VanityItemType::Avatar;   // by the list in which it stands
    CurrencyType Currency = CurrencyType::Unknown;  // that a premium one is paid with

    Zadodir::VanityItemId VanityItemId() const { return {ViewType, Name, Type}; }

    static void Describe(Engine::Fields<VanityUnlockItem>& f);
};

struct VanityItemConfig final : Tarvik::Config<VanityItemConfig> {
    std::vector<VanityUnlockItem> Avatars, Frames;

    static void Describe(Engine::Fields<VanityItemConfig>& f);
    void OnAfterParsing();
};

}  // namespace Zadodir
