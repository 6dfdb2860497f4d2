#include "game/meta/rewards/RewardItems.h"

#include "framework/utils/EnumFactory.h"
#include "game/ads/AdvertisementController.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/meta/rewards/RewardAssetsHolder.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/meta/vanity/VanityItemsController.h"
#include "game/room/tasks/TasksController.h"

namespace Zadodir {

using Engine::Promise;
using Icon = RewardItem::Icon;
using Tarvik::EnumFactory;
using Tarvik::TimeDelta;

template <class Pick>
static Promise<Icon> FromAssets(Pick pick) {
    const auto show = [pick](const RewardsController::Assets& assets) -> Icon {
        return assets ? pick(*assets) : nullptr;
    };
    return GameState::Instance().Get<RewardsController>().LoadAssets().Then(show);
}

static BoosterType BoosterOf(const RewardItemInfo& info) {
    return EnumFactory<BoosterType>::Parse(info.Name, BoosterType::None);
}

// ---- Boosters

static bool IsWhole(const RewardItemInfo& info, BoosterType type) {
    const int32_t parts = GameState::Instance().Get<BoostersController>().BoosterPartsRequired(type);
    return parts > 0 && info.Value % parts == 0;
}

BoosterRewardItem::BoosterRewardItem(RewardItemInfo info)
    : RewardItem(std::move(info)),
      BoosterType(BoosterOf(ItemInfo())),
      IsFullBooster(IsWhole(ItemInfo(), BoosterType)) {}

Promise<Icon> BoosterRewardItem::Sprite() const {
    return FromAssets([type = BoosterType, isFull = IsFullBooster](const RewardAssetsHolder& assets) -> Icon {
        const BoosterAsset* asset = assets.BoosterAssetsHolder->BoosterAsset(type);
        return !asset ? nullptr : isFull ? asset->Sprite : asset->PartSprite;
    });
}

bool BoosterRewardItem::ReceiveReward() {
    GameState::Instance().Get<BoostersController>().AddBoosterParts(BoosterType, Value(), Source);
    return true;
}

EndlessBoosterRewardItem::EndlessBoosterRewardItem(RewardItemInfo info)
    : RewardItem(std::move(info)), BoosterType(BoosterOf(ItemInfo())) {}

Promise<Icon> EndlessBoosterRewardItem::Sprite() const {
    return FromAssets([type = BoosterType](const RewardAssetsHolder& assets) -> Icon {
        const BoosterAsset* asset = assets.BoosterAssetsHolder->BoosterAsset(type);
        return asset ? asset->Sprite : nullptr;
    });
}

bool EndlessBoosterRewardItem::ReceiveReward() {
    const TimeDelta time = TimeDelta::FromMin(static_cast<float>(Value()));
    GameState::Instance().Get<BoostersController>().AddEndlessBooster(BoosterType, time);
    return true;
}

// ---- Currencies and energy

static CurrencyType CurrencyOf(const RewardItemInfo& info) {
    return info.Name.empty() ? CurrencyType::Unknown
                             : EnumFactory<CurrencyType>::Parse(info.Name, CurrencyType::Unknown);
}

CurrencyRewardItem::CurrencyRewardItem(RewardItemInfo info)
    : RewardItem(std::move(info)), CurrencyType(CurrencyOf(ItemInfo())) {}

Promise<Icon> CurrencyRewardItem::Sprite() const {
    auto tournament =
        CurrencyType == Zadodir::CurrencyType::Prestige ? StarTournamentManager::Instance() : nullptr;
    const bool isDouble = tournament && tournament->IsTargetRestaurant();
    return FromAssets([type = CurrencyType, isDouble](const RewardAssetsHolder& assets) -> Icon {
        if (isDouble) return assets.PrestigeDouble;
        const CurrencyAsset* asset = assets.CurrencyAssetsHolder->CurrencyAsset(type);
        return asset ? asset->Sprite : nullptr;
    });
}

bool CurrencyRewardItem::ReceiveReward() {
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType, Value(), Source);
    return true;
}

Promise<Icon> TaskPointRewardItem::Sprite() const {
    return FromAssets([](const RewardAssetsHolder& assets) { return assets.Star; });
}
bool TaskPointRewardItem::ReceiveReward() {
    GameState::Instance().Get<TasksController>().AddTaskPoints(Name(), Value());
    return true;
}

Promise<Icon> EnergyRewardItem::Sprite() const {
    return FromAssets([](const RewardAssetsHolder& assets) { return assets.Energy; });
}
bool EnergyRewardItem::ReceiveReward() {
    return GameState::Instance().Get<EnergyController>().AddEnergyAmount(Value(), false, false, 0);
}
bool EndlessEnergyRewardItem::ReceiveReward() {
    const TimeDelta time = TimeDelta::FromMin(static_cast<float>(Value()));
    return GameState::Instance().Get<EnergyController>().AddEndlessEnergy(time);
}

// ---- Avatars, frames and visitors

// Uses the controller, not `CustomizationManager`, so that looks can also be unlocked without a scene.
static bool UnlockLook(VanityItemType type, const std::string& name) {
    GameState::Instance().Get<VanityItemsController>().UnlockItem(VanityItemId::FromString(type, name));
    return true;
}
bool AvatarRewardItem::IsKnown() const {
    return VanityItemId::FromString(VanityItemType::Avatar, Name()).IsValid();
}
bool AvatarFrameRewardItem::IsKnown() const {
    return VanityItemId::FromString(VanityItemType::Frame, Name()).IsValid();
}

Promise<Icon> AvatarRewardItem::Sprite() const {
    const VanityItemId id = VanityItemId::FromString(VanityItemType::Avatar, Name());
    auto looks = CustomizationManager::Instance();
    return looks && id != VanityItemId::Empty ? looks->GetImageAvatar(id.Name) : Promise<Icon>();
}
bool AvatarRewardItem::ReceiveReward() {
    return UnlockLook(VanityItemType::Avatar, Name());
}

Promise<Icon> AvatarFrameRewardItem::Sprite() const {
    const VanityItemId id = VanityItemId::FromString(VanityItemType::Frame, Name());
    auto looks = CustomizationManager::Instance();
    return looks && id != VanityItemId::Empty ? looks->GetAvatarFrame(id.Name) : Promise<Icon>();
}
bool AvatarFrameRewardItem::ReceiveReward() {
    return UnlockLook(VanityItemType::Frame, Name());
}

Promise<Icon> VisitorRewardItem::Sprite() const {
    auto visitors = CommonVisitorsManager::Instance();
    return visitors && !Name().empty() ? visitors->GetVisitorIcon(Name()) : Promise<Icon>();
}
bool VisitorRewardItem::ReceiveReward() {
    GameState::Instance().Get<VisitorsController>().UnlockVisitor(Name());
    return true;
}

// ---- The rest

Promise<Icon> NoAdsRewardItem::Sprite() const {
    return FromAssets([](const RewardAssetsHolder& assets) { return assets.NoAds; });
}
bool NoAdsRewardItem::ReceiveReward() {
    GameState::Instance().Get<AdvertisementController>().ApplyNoAds();
    return true;
}

Promise<Icon> BlogXpRewardItem::Sprite() const {
    return FromAssets([](const RewardAssetsHolder& assets) { return assets.BlogXp; });
}
bool BlogXpRewardItem::ReceiveReward() {
    auto blog = BlogManager::Instance();
    if (blog) blog->ProgressManager()->AddBlogXp(static_cast<float>(Value()));
    return blog.IsAlive();
}

}  // namespace Zadodir
