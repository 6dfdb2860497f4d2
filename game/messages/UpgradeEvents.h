// Events for the delivery of kitchen upgrades, the upgrades window, and the blog's progress and tasks.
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

// ---- Delivery of a bought upgrade, which takes some time

struct Upgrade_DeliveryStart {
    std::string EpisodeName;
    std::shared_ptr<const Zadodir::UpgradeInfo> UpgradeInfo;
    int32_t UpgradeLevel;  // the level after the delivery
};
struct Upgrade_DeliveryTick {
    std::string UpgradeName;
    Tarvik::TimeDelta TimeDelta;  // the remaining time
};
// The delivery's time is over. Fired with each Upgrade_DeliveryTick until Upgrade_DeliveryComplete.
struct Upgrade_DeliveryTimerComplete {
    std::shared_ptr<const Zadodir::UpgradeInfo> UpgradeInfo;
};
struct Upgrade_SkipAdComplete {
    std::string UpgradeName;
    bool Success;
};
struct Upgrade_DeliveryComplete {
    std::shared_ptr<const Zadodir::UpgradeInfo> UpgradeInfo;
    int32_t UpgradeLevel;
    int32_t PriceHard;  // paid for immediate delivery, otherwise 0
};

// ---- The upgrades window

struct UpgradeItem_Selected {
    Engine::Ref<Zadodir::UpgradeItem> UpgradeItem;
    std::shared_ptr<const UpgradeInfo> Info;
    bool Force;  // true if UpgradeDialogHandler should say nothing about the selection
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
    bool IsPuzzleChunkUnlocked;  // this tap turns the piece of the puzzle over
};
struct Upgrade_CompleteChunksAnimation {};

// ---- The blog

struct BlogProgressChanged {};
struct BlogTask_Completed {};  // the reward was collected
struct BlogTask_CooldownTick {
    std::shared_ptr<const ActiveBlogTaskItem> TaskItem;
    Tarvik::TimeDelta RemainingTime;  // never zero
};
struct BlogTask_CooldownEnded {
    bool Skipped;
    int32_t SpentHard;
};

}  // namespace Zadodir
