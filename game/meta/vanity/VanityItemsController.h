// The avatars and frames that the player has and wears.
#pragma once

#include <map>

#include "framework/events/EventBus.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/vanity/VanityItemConfig.h"

namespace Zadodir {

class BaseVanityItemHandler;

class VanityItemsControllerState final : public BaseState {
public:
    using Names = std::vector<std::string>;  // without duplicates, in the order in which they were added

    VanityItemId CurrentAvatar, CurrentFrame;
    bool AvatarWasSelectedByUser = false;
    Names UnlockedAvatars, NewAvatars;  // `New…`: the player has not looked at them yet
    Names UnlockedFrames, NewFrames;

    // False if nothing has changed. Invalid ids count as unlocked and seen.
    bool UnlockItem(const VanityItemId& item);
    bool LockItem(const VanityItemId& item);
    bool IsItemUnlocked(const VanityItemId& item) const;
    bool IsItemViewed(const VanityItemId& item) const;
    void SetItemAsViewed(const VanityItemId& item);
    // The index among the unlocked items; -1 if the item isn't one of them.
    int32_t GetUnlockIndex(const VanityItemId& item) const;
    VanityItemId GetCurrentItem(VanityItemType type) const;

    void PostLoad() override;
    static void Describe(Engine::Fields<VanityItemsControllerState>& f);
};

class VanityItemsController final : public StateControllerOf<VanityItemsControllerState, BaseState> {
public:
    using Item = std::shared_ptr<const VanityUnlockItem>;
    using Items = std::vector<Item>;
    using Names = VanityItemsControllerState::Names;

    Tarvik::EventBus<PlayerAppearanceInfo> OnPlayerAppearanceChanged;
    Tarvik::EventBus<VanityItemId> OnVanityItemUnlocked, OnVanityItemLocked;

    explicit VanityItemsController(GameState& owner);
    ~VanityItemsController() override;

    // ---- Current items. If the player loses one, a default item replaces it.
    const VanityItemId& CurrentAvatar() const { return State->CurrentAvatar; }
    const VanityItemId& CurrentFrame() const { return State->CurrentFrame; }
    VanityItemId GetCurrentItem(VanityItemType type) const { return State->GetCurrentItem(type); }
    PlayerAppearanceInfo PlayerAppearance() const { return {CurrentAvatar(), CurrentFrame()}; }
    // Doesn't check whether the player has the item.
    void SetAsCurrentPlayerItem(const VanityItemId& item);
    void SetDefaultItem(VanityItemType type);

    // ---- Items, in the order of the config
    Items GetAllAvatarsInfo(bool excludeFbAvatar) const;
    Items GetAllFramesInfo() const;
    Item GetItemUnlockInfo(const VanityItemId& item) const;

    // ---- What the player has
    const Names& UnlockedAvatars() const { return State->UnlockedAvatars; }
    const Names& UnlockedFrames() const { return State->UnlockedFrames; }
    int32_t GetUnlockedVanityItemsCount(VanityItemType type) const;
    bool IsItemUnlocked(const VanityItemId& item) const { return State->IsItemUnlocked(item); }
    int32_t GetUnlockIndex(const VanityItemId& item) const { return State->GetUnlockIndex(item); }
    bool IsItemViewed(const VanityItemId& item) const { return State->IsItemViewed(item); }
    void SetItemAsViewed(const VanityItemId& item);
    bool HasNewItems() const;
    bool HasNewItemsOfType(VanityItemType type) const;

    // `source` is for analytics; if it is empty, `GetItemDefaultUnlockReason` is used.
    void UnlockItem(const VanityItemId& item, const std::string& source = {});
    void LockItem(const VanityItemId& item);
    std::string GetItemDefaultUnlockReason(const VanityItemId& item) const;
    // The handler of an item that an event gives; null for others.
    Engine::Ref<BaseVanityItemHandler> GetHandler(const VanityItemId& item) const;

    void Init() override;
    void TryRefreshConfig() override;
    void PostLoad() override;

private:
    void SaveChanges(bool force);
    void ReloadCurrentConfig();
    void UnlockFirstItems();
    void UnlockFinishedEpisodeAvatars();
    void RemoveFbAvatar();
    void CreateHandlers(const Items& items);

    bool _isLoading = false;
    std::shared_ptr<const VanityItemConfig> _config = std::make_shared<const VanityItemConfig>();
    // The keys come from `VanityItemId::ToString()`.
    std::map<std::string, std::unique_ptr<BaseVanityItemHandler>> _itemHandlers;
};

}  // namespace Zadodir
