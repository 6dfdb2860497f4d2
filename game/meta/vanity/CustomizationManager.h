// The scene's manager for avatars, frames and the player's name.
#pragma once

#include "framework/events/EventBus.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/bundles/KeptAsset.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/vanity/VanityItemsController.h"
#include "game/meta/vanity/VanityItemsSpriteSetup.h"

namespace Zadodir {

class CustomizationManager : public SceneManager<CustomizationManager> {
public:
    using Icon = VanityItemsSpriteSetup::Sprite;
    using Item = VanityItemsController::Item;
    using Items = VanityItemsController::Items;

    Tarvik::EventBus<> OnPlayerAppearanceChanged;  // fired by `SetNewPlayerItem`, but not by a purchase
    Tarvik::EventBus<VanityItemType> OnVanityItemPurchased;

    // ---- Current items
    VanityItemId PlayerAvatar() const;
    VanityItemId PlayerFrame() const;
    VanityItemId GetCurrentPlayerItem(VanityItemType type) const;
    void SetNewPlayerItem(const VanityItemId& item);

    // ---- Items, and whether the player has them
    Items GetAllAvatarsInfo() const;
    Items GetAllFramesInfo() const;
    // Without avatars of the type `FbPhoto`, and without locked items that are `Unique` or given by an event.
    Items GetVisibleAvatarsInfo() const;
    Items GetVisibleFramesInfo() const;
    // The unlocked avatars in the reverse order of the config; a negative `maxCount` returns all.
    Items GetUnlockedAvatarsInfo(int32_t maxCount) const;
    Items GetLockedAvatars(int32_t count) const;
    Item GetItemUnlockInfo(const VanityItemId& item) const;
    int32_t GetUnlockedVanityItemsCount(VanityItemType type) const;
    bool IsItemUnlocked(const VanityItemId& item) const;
    bool IsItemViewed(const VanityItemId& item) const;
    void SetItemAsViewed(const VanityItemId& item);
    bool HasNewItems() const;
    void UnlockItem(const VanityItemId& item, const std::string& source = {});

    // From the item's `BaseVanityItemHandler`; zero or an empty text without one.
    Tarvik::TimeDelta GetItemRemainingTime(const VanityItemId& item) const;
    std::string GetLockedItemDescription(const VanityItemId& item) const;
    std::string GetUnlockedItemDescription(const VanityItemId& item) const;

    // ---- Buying
    // Also puts the bought item on. If coins are missing, the player is asked whether to pay the rest with
    // gems; if gems are missing, the shop opens. In both cases the result is false.
    bool TryBuyItem(const VanityItemId& item);
    virtual void TryShowItemPurchaseConfirmWindow(int32_t priceSoft, const std::function<bool()>& buyAction);

    void ShowVanityItemsWindow(const Engine::Callback<>& hideAction);

    // ---- Pictures
    virtual Engine::Promise<Icon> GetImageAvatar(const std::string& name);
    virtual Engine::Promise<Icon> GetAvatarFrame(const std::string& name);

    // ---- The player's name
    std::string PlayerName() const;
    Tarvik::EventBus<std::string>& OnPlayerNameChanged() const;
    bool HasIntroducedNameChange() const;
    std::string NameCodeToLocString(const std::string& nameCode) const;
    std::string GetNewGeneratedName() const;
    std::string GetCurrentNameRaw() const;
    // `validationCallback` gets the name without invalid characters, and whether the name was accepted.
    void SetNewPlayerName(const std::string& name,
                          const std::function<void(const std::string&, bool)>& validationCallback);
    void SetNewPlayerNameInstant(const std::string& name);
    void SetNameWindowAsViewed();

private:
    using Cost = std::vector<std::pair<CurrencyType, int32_t>>;

    bool TryPay(const VanityItemId& item, const Cost& cost);

    KeptAsset<VanityItemsSpriteSetup> _sprites{"vanityitems_main", "VanityItemsSpriteSetup",
                                               "LoadAvatarSpriteSetup"};
};

}  // namespace Zadodir
