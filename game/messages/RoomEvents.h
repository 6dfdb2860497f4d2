// Events and requests for rooms, such as those for their items and their tasks.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Referable.h"

namespace Zadodir {

class BaseImprovementEffect;
class EpisodeItemView;
class TreasureGameViewController;
enum class EpisodesGroup : int32_t;
struct ImprovementInfo;
struct ImprovementVariant;
struct TaskInfo;

using ImprovementInfos = std::vector<std::shared_ptr<const ImprovementInfo>>;

// ---- Room items and their variants

// Asks the item to show a variant. ImprovementChanged follows if the choice is saved.
struct Improvement_SetupImprovement {
    std::string Name;
    std::string Variant;  // empty for the item's initial look
    bool IsSave;
};
struct ImprovementChanged {
    std::string Name;
    std::string Variant;
    std::string Episode;
    bool FirstChanged;
};
struct Improvement_PremiumPurchased {
    std::string Name;
    std::string Variant;
    int32_t PriceHard;
};
struct ImprovementEffectStopped {
    Engine::Ref<BaseImprovementEffect> Effect;
};
struct RoomClickAnimation_Play {};

struct ImprovementWindow_Shown {
    std::string ImprovementName;
};
struct Improvement_SelectVariant {
    std::shared_ptr<const Zadodir::ImprovementVariant> ImprovementVariant;
};

// Asks the items in `ImprovementsToHide` to show their initial look. Improvement_ReturnRoomItemsToState shows
// the player's choice again.
struct RoomItems_Default {
    ImprovementInfos ImprovementsToHide;
};
struct Improvement_ReturnRoomItemsToState {
    bool ReturnAllItems;
    ImprovementInfos ItemsToReturn;
};

// ---- Tasks

struct TaskCompleted {
    std::shared_ptr<const TaskInfo> Info;
    int32_t CountCompletedTasks;
};
struct TaskPointsChanged {
    int32_t Stars;  // the number to show, from which a task's price may be subtracted before it is paid
};

// ---- Episodes

struct EpisodeChanged {  // fired before the new episode's room is loaded
    std::string PreviousEpisode;
    std::string NewEpisode;
};
struct EpisodeItem_Select {
    Engine::Ref<Zadodir::EpisodeItemView> EpisodeItemView;
    bool Force;
};
struct EpisodesFilterTab_Select {
    Zadodir::EpisodesGroup EpisodesGroup;
};

// EndEpisodeAnimationRequest asks for the closing show of a finished restaurant. RoomEndLevel_Snapshot asks
// for a picture of the room in which the items in `ImprovementsToHide` have their initial look.
struct EndEpisodeAnimationRequest {};
struct RoomEndLevel_Snapshot {
    Engine::Vec3 Position;  // the camera's position
    ImprovementInfos ImprovementsToHide;
};
struct Before_Snapshot {};
struct After_Snapshot {};  // not fired for the picture that KitchenBackSnapshot takes

struct MetaRegionCompleted {  // never fired
    int32_t RegionIndex;
};

// ---- Tutorials

struct Tutorials_StateChanged {
    bool Enabled;
};
struct Tutorial_Complete {
    std::string TutorialName;
};
struct Tutorial_TryStartTreasureGame {
    Engine::Ref<TreasureGameViewController> ViewController;
    bool SkipTutorial;
};

}  // namespace Zadodir
