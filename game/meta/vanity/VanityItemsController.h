// The avatars and frames that the player has and wears. All that comes, goes or is put on does so here.
#pragma once

#include <map>

#include "framework/events/EventBus.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/vanity/VanityItemConfig.h"

namespace Zadodir {

class BaseVanityItemHandler;

class VanityItemsControllerState final : public BaseState {
public:
    using Names = std::vector<std::string>;  // each once, in the order in which they came

    VanityItemId CurrentAvatar, CurrentFrame;
    bool AvatarWasSelectedByUser = false;
    Names UnlockedAvatars, NewAvatars;  // new: the player has not looked at them yet
    Names UnlockedFrames, NewFrames;

    // False when there was nothing to do. An id that names nothing counts as unlocked and seen.
    bool UnlockItem(const VanityItemId& item);
    bool LockItem(const VanityItemId& item);
    bool IsItemUnlocked(const VanityItemId& item) const;
    bool IsItemViewed(const VanityItemId& item) const;
    void SetItemAsViewed(const VanityItemId& item);
    int32_t GetUnlockIndex(const VanityItemId& item) const;  // its place among the unlocked ones, or -1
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

    // ---- What the player wears. One who has lost it gets a free one instead.
    const VanityItemId& CurrentAvatar() const { return State->CurrentAvatar; }
    const VanityItemId& CurrentFrame() const { return State->CurrentFrame; }
    VanityItemId GetCurrentItem(VanityItemType type) const { return State->GetCurrentItem(type); }
    PlayerAppearanceInfo PlayerAppearance() const { return {CurrentAvatar(), CurrentFrame()}; }
    // Whether the player has it is for the caller to know.
    void SetAsCurrentPlayerItem(const VanityItemId& item);
    void SetDefaultItem(VanityItemType type);

    // ---- What there is, in the order of the config
    Items GetAllAvatarsInfo(bool excludeFbAvatar) const;
    Items GetAllFramesInfo() const;
    Item GetItemUnlockInfo(const VanityItemId& item) const;  // or none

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

    // Saved at once. Reports name the source; empty: the usual one of this item.
    void UnlockItem(const VanityItemId& item, const std::string& source = {});
    void LockItem(const VanityItemId& item);
    std::string GetItemDefaultUnlockReason(const VanityItemId& item) const;
    // Who watches over an item that an event gives; none for others.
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
    std::map<std::string, std::unique_ptr<BaseVanityItemHandler>> _itemHandlers;  // by the item's text
};

}  // namespace Zadodir
