#include "game/meta/vanity/VanityItemConfig.h"

#include "framework/logger/Log.h"
#include "framework/utils/EnumFactory.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

void VanityUnlockItem::Describe(Engine::Fields<VanityUnlockItem>& f) {
    f.Value("name", &VanityUnlockItem::Name);
    f.Value("type", &VanityUnlockItem::ViewType);
    f.Value("condition", &VanityUnlockItem::UnlockConditionType);
    f.Value("value", &VanityUnlockItem::ConditionValue);
    f.Value("price", &VanityUnlockItem::Price);
}

void VanityItemConfig::Describe(Engine::Fields<VanityItemConfig>& f) {
    f.Element("root");
    f.List("avatar", &VanityItemConfig::Avatars).Parent("avatars");
    f.List("frame", &VanityItemConfig::Frames).Parent("frames");
}

// Only accepts the exact name of a currency. `TryParse` also reads numbers, lists of names, and names in
// another letter case.
static CurrencyType CurrencyOf(const VanityUnlockItem& item) {
    if (item.UnlockConditionType != UnlockCondition::Premium) return CurrencyType::Unknown;
    CurrencyType currency = CurrencyType::Unknown;
    Tarvik::EnumFactory<CurrencyType>::TryParse(item.ConditionValue, currency, currency, true);
    if (Engine::EnumName(currency) == item.ConditionValue) return currency;
    Tarvik::Log::TraceErrorFormat(GameLogTag::Window,
                                  "VanityUnlockItem.GetCurrencyType(): can't parse \"{0}\" as CurrencyType",
                                  item.ConditionValue);
    return CurrencyType::Unknown;
}

void VanityItemConfig::OnAfterParsing() {
    for (VanityUnlockItem& avatar : Avatars) avatar.Type = VanityItemType::Avatar;
    for (VanityUnlockItem& frame : Frames) frame.Type = VanityItemType::Frame;
    for (auto* items : {&Avatars, &Frames})
        for (VanityUnlockItem& item : *items) item.Currency = CurrencyOf(item);
}

}  // namespace Zadodir
