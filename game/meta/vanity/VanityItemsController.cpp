#include "game/meta/vanity/VanityItemsController.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/vanity/VanityItemHandlers.h"
#include "game/room/tasks/TasksController.h"

namespace Zadodir {

using enum VanityItemType;
using Engine::Ref;
using Tarvik::AddOnce;
using Tarvik::Contains;
using Tarvik::EventManager;
using Items = VanityItemsController::Items;
using Names = VanityItemsControllerState::Names;

// ---- The saved state ---------------------------------------------------------------------------------

void VanityItemsControllerState::Describe(Engine::Fields<VanityItemsControllerState>& f) {
    f.Base<BaseState>();
    f.Value("CurrentAvatar", &VanityItemsControllerState::CurrentAvatar);
    f.Value("CurrentFrame", &VanityItemsControllerState::CurrentFrame);
    f.Value("AvatarWasSelectedByUser", &VanityItemsControllerState::AvatarWasSelectedByUser);
    f.List("UnlockedAvatars", &VanityItemsControllerState::UnlockedAvatars);
    f.List("NewAvatars", &VanityItemsControllerState::NewAvatars);
    f.List("UnlockedFrames", &VanityItemsControllerState::UnlockedFrames);
    f.List("NewFrames", &VanityItemsControllerState::NewFrames);
}

void VanityItemsControllerState::PostLoad() {
    BaseState::PostLoad();
    CurrentAvatar.ItemType = Avatar;
    CurrentFrame.ItemType = Frame;
    for (Names* names : {&UnlockedAvatars, &NewAvatars, &UnlockedFrames, &NewFrames}) {
        Names once;
        for (const std::string& name : *names) AddOnce(once, name);
        *names = std::move(once);
    }
}

// The list for `type`; an empty one for types other than avatars and frames.
template <class TNames>
static TNames& ListOf(VanityItemType type, TNames& avatars, TNames& frames, const char* place) {
    static std::remove_const_t<TNames> none;
    if (type == Avatar) return avatars;
    if (type == Frame) return frames;
    TraceUnsupported(place, type);
    none.clear();
    return none;
}
static auto& UnlockedItems(auto& state, VanityItemType type) {
    return ListOf(type, state.UnlockedAvatars, state.UnlockedFrames,
                  "VanityItemsControllerState.GetUnlockedItems");
}
static auto& NewItems(auto& state, VanityItemType type) {
    return ListOf(type, state.NewAvatars, state.NewFrames, "VanityItemsControllerState.GetNewItems");
}

bool VanityItemsControllerState::UnlockItem(const VanityItemId& item) {
    if (IsItemUnlocked(item)) return false;
    UnlockedItems(*this, item.ItemType).push_back(item.Name);
    NewItems(*this, item.ItemType).push_back(item.Name);
    return true;
}
bool VanityItemsControllerState::LockItem(const VanityItemId& item) {
    if (!item.IsValid() || !IsItemUnlocked(item)) return false;
    std::erase(UnlockedItems(*this, item.ItemType), item.Name);
    SetItemAsViewed(item);
    return true;
}
void VanityItemsControllerState::SetItemAsViewed(const VanityItemId& item) {
    std::erase(NewItems(*this, item.ItemType), item.Name);
}

bool VanityItemsControllerState::IsItemUnlocked(const VanityItemId& item) const {
    return !item.IsValid() || Contains(UnlockedItems(*this, item.ItemType), item.Name);
}
bool VanityItemsControllerState::IsItemViewed(const VanityItemId& item) const {
    return !item.IsValid() || !Contains(NewItems(*this, item.ItemType), item.Name);
}
int32_t VanityItemsControllerState::GetUnlockIndex(const VanityItemId& item) const {
    const Names& names = UnlockedItems(*this, item.ItemType);
    auto at = std::ranges::find(names, item.Name);
    return at == names.end() ? -1 : static_cast<int32_t>(at - names.begin());
}

VanityItemId VanityItemsControllerState::GetCurrentItem(VanityItemType type) const {
    if (type == Avatar) return CurrentAvatar;
    if (type == Frame) return CurrentFrame;
    TraceUnsupported("VanityItemsControllerState.GetCurrentVanityItem", type);
    return {};
}

// ---- Items -------------------------------------------------------------------------------------------

VanityItemsController::VanityItemsController(GameState& owner) : StateControllerOf(owner) {}
VanityItemsController::~VanityItemsController() = default;

void VanityItemsController::Init() {
    StateControllerOf::Init();
    ReloadCurrentConfig();
}
void VanityItemsController::TryRefreshConfig() {
    StateControllerOf::TryRefreshConfig();
    ReloadCurrentConfig();
}
void VanityItemsController::ReloadCurrentConfig() {
    if (!Tarvik::IConfigsLoader::Exists()) return;
    if (auto latest = Tarvik::IConfigsLoader::Current().GetLatest<VanityItemConfig>()) _config = latest;
}

static Items All(const std::shared_ptr<const VanityItemConfig>& config,
                 const std::vector<VanityUnlockItem>& list) {
    Items items;
    for (const VanityUnlockItem& item : list) items.emplace_back(config, &item);
    return items;
}
Items VanityItemsController::GetAllAvatarsInfo(bool excludeFbAvatar) const {
    Items items = All(_config, _config->Avatars);
    if (excludeFbAvatar)
        std::erase_if(items, [](auto& item) { return item->ViewType == VanityItemAppearanceType::FbPhoto; });
    return items;
}
Items VanityItemsController::GetAllFramesInfo() const {
    return All(_config, _config->Frames);
}

VanityItemsController::Item VanityItemsController::GetItemUnlockInfo(const VanityItemId& itemId) const {
    if (itemId.ItemType != Avatar && itemId.ItemType != Frame) {
        TraceUnsupported("VanityItemsController.GetVanityItemUnlockInfo", itemId.ItemType);
        return nullptr;
    }
    for (const VanityUnlockItem& item : itemId.ItemType == Frame ? _config->Frames : _config->Avatars)
        if (item.VanityItemId() == itemId) return {_config, &item};
    return nullptr;
}

// ---- What the player has -----------------------------------------------------------------------------

int32_t VanityItemsController::GetUnlockedVanityItemsCount(VanityItemType type) const {
    return static_cast<int32_t>(ListOf(type, State->UnlockedAvatars, State->UnlockedFrames,
                                       "VanityItemsController.GetVanityItemUnlockInfo")
                                    .size());
}
bool VanityItemsController::HasNewItems() const {
    return HasNewItemsOfType(Avatar) || HasNewItemsOfType(Frame);
}
bool VanityItemsController::HasNewItemsOfType(VanityItemType type) const {
    return !(type == Frame ? State->NewFrames : State->NewAvatars).empty();
}
void VanityItemsController::SetItemAsViewed(const VanityItemId& item) {
    State->SetItemAsViewed(item);
    SaveChanges(false);
}

static std::string TypeText(const VanityItemId& item) {
    return Engine::ToLower(Engine::EnumName(item.ItemType));
}

void VanityItemsController::UnlockItem(const VanityItemId& item, const std::string& source) {
    if (!State->UnlockItem(item)) return;
    if (Ref<BaseVanityItemHandler> handler = GetHandler(item)) handler->SetActive(true);
    EventManager::Fire(
        AnalyticsEvent{"vanity_item_received",
                       {{"type", TypeText(item)},
                        {"item_id", item.ToString()},
                        {"reason", source.empty() ? GetItemDefaultUnlockReason(item) : source}}});
    OnVanityItemUnlocked.Fire(item);
    SaveChanges(true);
}

void VanityItemsController::LockItem(const VanityItemId& item) {
    if (!State->LockItem(item)) return;
    if (GetCurrentItem(item.ItemType) == item) SetDefaultItem(item.ItemType);
    if (Ref<BaseVanityItemHandler> handler = GetHandler(item)) handler->SetActive(false);
    EventManager::Fire(
        AnalyticsEvent{"vanity_item_removed", {{"type", TypeText(item)}, {"item_id", item.ToString()}}});
    OnVanityItemLocked.Fire(item);
    SaveChanges(true);
}

std::string VanityItemsController::GetItemDefaultUnlockReason(const VanityItemId& item) const {
    if (Ref<BaseVanityItemHandler> handler = GetHandler(item)) return handler->Source();
    const Item info = GetItemUnlockInfo(item);
    switch (info ? info->UnlockConditionType : UnlockCondition::Unknown) {
        case UnlockCondition::Common:
            return "default";
        case UnlockCondition::EpisodeCompletion:
            return "episode_completed";
        case UnlockCondition::Event:
            return "event";
        case UnlockCondition::Premium:
            return "purchase";
        case UnlockCondition::Unique:
            return "unique";
        default:
            return "unknown";
    }
}

// ---- Current items -----------------------------------------------------------------------------------

static const std::vector<VanityItemId>& DefaultItems() {
    static const std::vector<VanityItemId> items{VanityItemId::DefaultAvatar,
                                                 VanityItemId::FromString(Avatar, "Default;benvik"),
                                                 VanityItemId::DefaultFrame};
    return items;
}

void VanityItemsController::SetDefaultItem(VanityItemType type) {
    std::vector<VanityItemId> items = DefaultItems();
    std::erase_if(items, [&](const VanityItemId& item) { return item.ItemType != type; });
    if (!items.empty())
        SetAsCurrentPlayerItem(items[Engine::Random::Current().Int(0, static_cast<int32_t>(items.size()))]);
}

void VanityItemsController::SetAsCurrentPlayerItem(const VanityItemId& item) {
    if (!item.IsValid()) return;
    State->SetItemAsViewed(item);
    if (item.ItemType == Avatar)
        State->CurrentAvatar = item;
    else if (item.ItemType == Frame)
        State->CurrentFrame = item;
    else
        TraceUnsupported("VanityItemsController.SetCurrentVanityItem", item.ItemType);
    SaveChanges(false);
    OnPlayerAppearanceChanged.Fire(PlayerAppearance());
}

// ---- At the start of the game ------------------------------------------------------------------------

void VanityItemsController::PostLoad() {
    StateControllerOf::PostLoad();
    struct Loading {
        bool& IsOn;
        ~Loading() { IsOn = false; }
    } loading{_isLoading = true};
    UnlockFirstItems();
    UnlockFinishedEpisodeAvatars();
    RemoveFbAvatar();
    CreateHandlers(GetAllAvatarsInfo(false));
    CreateHandlers(GetAllFramesInfo());
}

// Doesn't save during `PostLoad`, which other controllers may not have finished yet.
void VanityItemsController::SaveChanges(bool force) {
    if (!_isLoading) Owner().Save(force);
}

void VanityItemsController::UnlockFirstItems() {
    const bool hadAvatars = !State->UnlockedAvatars.empty(), hadFrames = !State->UnlockedFrames.empty();
    for (const VanityItemId& item : DefaultItems()) UnlockItem(item);
    if (!hadAvatars || !CurrentAvatar().IsValid()) SetDefaultItem(Avatar);
    if (!hadFrames || !CurrentFrame().IsValid()) SetDefaultItem(Frame);
}

// Players may have finished a restaurant before an avatar was added to its rewards.
void VanityItemsController::UnlockFinishedEpisodeAvatars() {
    const TasksController& tasks = Owner().Get<TasksController>();
    for (const RestaurantInfo& restaurant : Owner().Get<DefsController>().RestaurantInfos()) {
        if (!Contains(Owner().Get<ProgressController>().FinishedEpisodes(), restaurant.Name) ||
            !tasks.IsAllTasksCompleted(restaurant.Name))
            continue;
        std::vector<TaskRewardInfo> milestones = tasks.GetTaskRewards(restaurant.Name);
        std::erase_if(milestones,
                      [](auto& each) { return each.CountCompletedTasks == TaskRewardInfo::NotByTasks; });
        if (milestones.empty()) continue;
        for (const RewardItemInfo& reward : milestones.back().RewardInfos)
            if (reward.Type == RewardItemType::Avatar)
                UnlockItem(VanityItemId::FromString(Avatar, reward.Name));
    }
}

// Photos from other services are no longer supported.
void VanityItemsController::RemoveFbAvatar() {
    if (State->CurrentAvatar.Type == VanityItemAppearanceType::FbPhoto) SetDefaultItem(Avatar);
    LockItem({VanityItemAppearanceType::FbPhoto, "fb", Avatar});
}

void VanityItemsController::CreateHandlers(const Items& items) {
    for (const Item& item : items) {
        auto handler = BaseVanityItemHandler::TryCreate(*item, *this);
        if (!handler) continue;
        handler->Init(item->VanityItemId());
        _itemHandlers.insert_or_assign(item->VanityItemId().ToString(), std::move(handler));
    }
}

Ref<BaseVanityItemHandler> VanityItemsController::GetHandler(const VanityItemId& item) const {
    auto handler = _itemHandlers.find(item.ToString());
    return handler == _itemHandlers.end() ? nullptr : handler->second.get();
}

}  // namespace Zadodir
