#include "game/meta/vanity/CustomizationManager.h"

#include "engine/core/Text.h"
#include "framework/events/EventManager.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/player/PlayerInfoController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/vanity/VanityItemHandlers.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Engine::Ref;
using Item = CustomizationManager::Item;
using Items = CustomizationManager::Items;
using Setup = std::shared_ptr<const VanityItemsSpriteSetup>;

static VanityItemsController& Looks() {
    return GameState::Instance().Get<VanityItemsController>();
}

// ---- Current items -----------------------------------------------------------------------------------

VanityItemId CustomizationManager::PlayerAvatar() const {
    return Looks().CurrentAvatar();
}
VanityItemId CustomizationManager::PlayerFrame() const {
    return Looks().CurrentFrame();
}

VanityItemId CustomizationManager::GetCurrentPlayerItem(VanityItemType type) const {
    if (type == VanityItemType::Avatar) return PlayerAvatar();
    if (type == VanityItemType::Frame) return PlayerFrame();
    TraceUnsupported("CustomizationManager.GetCurrentPlayerItem", type);
    return VanityItemId::Empty;
}

void CustomizationManager::SetNewPlayerItem(const VanityItemId& item) {
    if (item != GetCurrentPlayerItem(item.ItemType))
        GameState::Instance().Get<PlayerStateController>().CountChoice();
    Looks().SetAsCurrentPlayerItem(item);
    OnPlayerAppearanceChanged.Fire();
}

// ---- Items -------------------------------------------------------------------------------------------

static Items Visible(Items items) {
    std::erase_if(items, [](const Item& item) {
        const bool isSecret = item->UnlockConditionType == UnlockCondition::Unique ||
                              item->UnlockConditionType == UnlockCondition::Event;
        return isSecret && !Looks().IsItemUnlocked(item->VanityItemId());
    });
    return items;
}

Items CustomizationManager::GetAllAvatarsInfo() const {
    return Looks().GetAllAvatarsInfo(false);
}
Items CustomizationManager::GetAllFramesInfo() const {
    return Looks().GetAllFramesInfo();
}
Items CustomizationManager::GetVisibleAvatarsInfo() const {
    return Visible(Looks().GetAllAvatarsInfo(true));
}
Items CustomizationManager::GetVisibleFramesInfo() const {
    return Visible(Looks().GetAllFramesInfo());
}

Items CustomizationManager::GetUnlockedAvatarsInfo(int32_t maxCount) const {
    Items items = GetAllAvatarsInfo();
    std::erase_if(items, [](const Item& item) { return !Looks().IsItemUnlocked(item->VanityItemId()); });
    std::ranges::reverse(items);
    if (maxCount >= 0 && items.size() > static_cast<size_t>(maxCount)) items.resize(maxCount);
    return items;
}

Items CustomizationManager::GetLockedAvatars(int32_t count) const {
    Items items = Looks().GetAllAvatarsInfo(true);
    std::erase_if(items, [](const Item& item) { return Looks().IsItemUnlocked(item->VanityItemId()); });
    items.resize(std::min(items.size(), static_cast<size_t>(std::max(count, 0))));
    return items;
}

Item CustomizationManager::GetItemUnlockInfo(const VanityItemId& item) const {
    return Looks().GetItemUnlockInfo(item);
}
int32_t CustomizationManager::GetUnlockedVanityItemsCount(VanityItemType type) const {
    return Looks().GetUnlockedVanityItemsCount(type);
}
bool CustomizationManager::IsItemUnlocked(const VanityItemId& item) const {
    return Looks().IsItemUnlocked(item);
}
bool CustomizationManager::IsItemViewed(const VanityItemId& item) const {
    return Looks().IsItemViewed(item);
}
void CustomizationManager::SetItemAsViewed(const VanityItemId& item) {
    Looks().SetItemAsViewed(item);
}
bool CustomizationManager::HasNewItems() const {
    return Looks().HasNewItems();
}
void CustomizationManager::UnlockItem(const VanityItemId& item, const std::string& source) {
    Looks().UnlockItem(item, source);
}

Tarvik::TimeDelta CustomizationManager::GetItemRemainingTime(const VanityItemId& item) const {
    const Ref<BaseVanityItemHandler> handler = Looks().GetHandler(item);
    return handler ? handler->GetRemainingTime() : Tarvik::TimeDelta::Zero;
}
std::string CustomizationManager::GetLockedItemDescription(const VanityItemId& item) const {
    const Ref<BaseVanityItemHandler> handler = Looks().GetHandler(item);
    return handler ? handler->LockedItemDescription() : "";
}
std::string CustomizationManager::GetUnlockedItemDescription(const VanityItemId& item) const {
    const Ref<BaseVanityItemHandler> handler = Looks().GetHandler(item);
    return handler ? handler->UnlockedItemDescription() : "";
}

// ---- Buying ------------------------------------------------------------------------------------------

bool CustomizationManager::TryBuyItem(const VanityItemId& item) {
    const Ref<CurrencyManager> wallet = CurrencyManager::Instance();
    const Item info = GetItemUnlockInfo(item);
    if (!wallet || !info || info->Currency == CurrencyType::Unknown || IsItemUnlocked(item)) return false;

    if (info->Currency != CurrencyType::Soft || wallet->IsEnough(CurrencyType::Soft, info->Price))
        return TryPay(item, {{info->Currency, info->Price}});

    const CurrencyPrice price = wallet->GetConvertedCurrencyPrice({info->Price, 0});
    const Cost cost{{CurrencyType::Hard, price.PriceHard}, {CurrencyType::Soft, price.PriceSoft}};
    const Ref<CustomizationManager> self = this;
    const auto buy = [self, item, cost] { return self && self->TryPay(item, cost); };
    TryShowItemPurchaseConfirmWindow(info->Price, buy);
    return false;
}

// Pays the whole price and unlocks the item, or does neither.
bool CustomizationManager::TryPay(const VanityItemId& item, const Cost& cost) {
    const Ref<CurrencyManager> wallet = CurrencyManager::Instance();
    if (!wallet) return false;
    if (IsItemUnlocked(item)) return true;
    for (const auto& [type, count] : cost)
        if (const int32_t missing = wallet->GetCurrencyCountToBuy(type, count); missing > 0) {
            if (type != CurrencyType::Prestige)
                CommonWindowsHelper::TryShowShopMomentOfNeedWindow(type, missing);
            return false;
        }

    CurrencyPrice paid(0, 0);
    {
        const UnsaveGroup step;
        for (const auto& [type, count] : cost) {
            int32_t missing;
            if (count > 0) wallet->TrySpendCurrency(type, count, missing, "decor");
            if (type == CurrencyType::Soft) paid.PriceSoft = count;
            if (type == CurrencyType::Hard) paid.PriceHard = count;
        }
        Looks().UnlockItem(item, "purchase");
        Looks().SetAsCurrentPlayerItem(item);
    }
    Tarvik::EventManager::Fire(AnalyticsEvent{"vanity_item_purchased",
                                              {{"type", Engine::ToLower(Engine::EnumName(item.ItemType))},
                                               {"item_name", item.Name},
                                               {"price_soft", paid.PriceSoft},
                                               {"price_hard", paid.PriceHard}}});
    OnVanityItemPurchased.Fire(item.ItemType);
    return true;
}

void CustomizationManager::TryShowItemPurchaseConfirmWindow(int32_t priceSoft,
                                                            const std::function<bool()>& buyAction) {
    CommonWindowsHelper::TryShowPurchaseConfirmWindow("ConfirmItemPurchase", {priceSoft, 0}, buyAction);
}

void CustomizationManager::ShowVanityItemsWindow(const Engine::Callback<>& hideAction) {
    CommonWindowsHelper::TryShowVanityItemsWindow(hideAction);
}

// ---- Pictures ----------------------------------------------------------------------------------------

Engine::Promise<CustomizationManager::Icon> CustomizationManager::GetImageAvatar(const std::string& name) {
    return _sprites.Get().Then(
        [name](const Setup& sprites) { return sprites ? sprites->GetAvatarSprite(name) : nullptr; });
}

Engine::Promise<CustomizationManager::Icon> CustomizationManager::GetAvatarFrame(const std::string& name) {
    return _sprites.Get().Then(
        [name](const Setup& sprites) { return sprites ? sprites->GetAvatarFrameSprite(name) : nullptr; });
}

// ---- The player's name -------------------------------------------------------------------------------

static PlayerInfoController& Names() {
    return GameState::Instance().Get<PlayerInfoController>();
}

std::string CustomizationManager::PlayerName() const {
    return Names().GetPlayerName();
}
Tarvik::EventBus<std::string>& CustomizationManager::OnPlayerNameChanged() const {
    return Names().OnPlayerNameChanged;
}
bool CustomizationManager::HasIntroducedNameChange() const {
    return Names().HasIntroducedNameChange();
}
std::string CustomizationManager::NameCodeToLocString(const std::string& nameCode) const {
    return Names().TranslateNameCode(nameCode);
}
std::string CustomizationManager::GetNewGeneratedName() const {
    return Names().GetNewNameCode();
}
std::string CustomizationManager::GetCurrentNameRaw() const {
    return Names().GetRawName();
}
void CustomizationManager::SetNewPlayerName(
    const std::string& name, const std::function<void(const std::string&, bool)>& validationCallback) {
    Names().SetNewNameUserInput(name, validationCallback);
}
void CustomizationManager::SetNewPlayerNameInstant(const std::string& name) {
    Names().SetNewName(name);
}
void CustomizationManager::SetNameWindowAsViewed() {
    Names().SetNameChangeAsSeen();
}

}  // namespace Zadodir
