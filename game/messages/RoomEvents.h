// What happens in a restaurant's room: to its furniture, tasks, episodes and tutorials.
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

// Asks the item to show a variant; ImprovementChanged follows when the choice is kept.
struct Improvement_SetupImprovement {
    std::string Name;
    std::string Variant;  // empty for the item's first look
    bool IsSave;
};
struct ImprovementChanged {
    std::string Name;
    std::string Variant;
    std::string Episode;
    bool FirstChanged;
    bool IsSameAsBefore = false;  // it was chosen once more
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

// Ask the items to show their first look, and then what the player chose.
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
    int32_t CountCompletedTasks;  // in this restaurant
};
struct TaskPointsChanged {
    int32_t Stars;  // to show; a spend that is only looked at may bring them below 0
};

// ---- Episodes

struct EpisodeChanged {  // the other one's room is about to be loaded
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

// The end of an episode shows each place before and after; the pictures are taken on the spot.
struct EndEpisodeAnimationRequest {};
struct RoomEndLevel_Snapshot {
    Engine::Vec3 Position;  // of the camera
    ImprovementInfos ImprovementsToHide;
};
struct Before_Snapshot {};
struct After_Snapshot {};  // not after a picture of the kitchen

struct MetaRegionCompleted {  // nobody fires this one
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
