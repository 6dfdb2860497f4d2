// What happens to kitchen upgrades, in their window and in the blog.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Referable.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

class UpgradeItem;
enum class UpgradesGroup : int32_t;
struct ActiveBlogTaskItem;
struct UpgradeInfo;

// ---- Delivery: an upgrade that was paid for takes its time.

struct Upgrade_DeliveryStart {
    std::string EpisodeName;
    std::shared_ptr<const Zadodir::UpgradeInfo> UpgradeInfo;
    int32_t UpgradeLevel;  // that it will bring
};
struct Upgrade_DeliveryTick {  // every second in the room
    std::string UpgradeName;
    Tarvik::TimeDelta TimeDelta;  // that is left
};
struct Upgrade_DeliveryTimerComplete {  // with every tick until the upgrade is taken
    std::shared_ptr<const Zadodir::UpgradeInfo> UpgradeInfo;
};
struct Upgrade_SkipAdComplete {
    std::string UpgradeName;
    bool Success;
};
struct Upgrade_DeliveryComplete {
    std::shared_ptr<const Zadodir::UpgradeInfo> UpgradeInfo;
    int32_t UpgradeLevel;  // now
    int32_t PriceHard;     // for having it at once, otherwise 0
};

// ---- The upgrades window

struct UpgradeItem_Selected {
    Engine::Ref<Zadodir::UpgradeItem> UpgradeItem;
    std::shared_ptr<const UpgradeInfo> Info;  // of that item
    bool Force;                               // not by the player
};
struct UpgradeItem_TapLockItem {
    Engine::Ref<Zadodir::UpgradeItem> UpgradeItem;
    std::shared_ptr<const UpgradeInfo> Info;
};
struct Upgrade_FilterTabSelected {
    Zadodir::UpgradesGroup UpgradesGroup;
};
struct Upgrade_PuzzleTabSelected {
    bool Force;
};
struct Upgrade_PuzzleChunkClick {
    std::shared_ptr<const UpgradeInfo> Info;
    bool IsPuzzleChunkUnlocked;  // by this very tap
};
struct Upgrade_CompleteChunksAnimation {};

// ---- The blog

struct BlogProgressChanged {};
struct BlogTask_Completed {};   // its reward is collected
struct BlogTask_CooldownTick {  // every second
    std::shared_ptr<const ActiveBlogTaskItem> TaskItem;
    Tarvik::TimeDelta RemainingTime;  // never zero
};
struct BlogTask_CooldownEnded {
    bool Skipped;
    int32_t SpentHard;
};

}  // namespace Zadodir
