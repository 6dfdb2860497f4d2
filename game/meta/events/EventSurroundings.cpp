#include "game/meta/events/EventSurroundings.h"

#include "framework/events/EventManager.h"
#include "game/core/bundles/BundleDownloadManager.h"
#include "game/core/device/NetworkController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/events/BaseEventInfo.h"
#include "game/publisher/PublisherStatistics.h"

namespace Zadodir::EventSurroundings {

Engine::DateTime Now(const GameState& game) {
    return game.Get<TimeController>().InterpolatedTime();
}

int32_t FinishedLevels(const GameState& game) {
    return game.Get<ProgressController>().FinishedLevelsCount();
}

bool HasTime(const GameState& game) {
    return game.Get<TimeController>().IsAvailable();
}

bool IsOnline(const GameState& game) {
    return game.Get<NetworkController>().IsAvailable() && HasTime(game);
}

bool IsInTime(const GameState& game, const BaseEventInfo& info, float marginSec) {
    if (!HasTime(game)) return false;
    const Engine::DateTime time = Now(game) + Tarvik::TimeDelta::FromSec(marginSec).Span;
    return info.StartTime <= time && time <= info.EndTime;
}

bool IsOver(const GameState& game, const BaseEventInfo& info) {
    return Now(game) > info.EndTime;
}

Tarvik::TimeDelta TimeLeft(const GameState& game, const BaseEventInfo& info) {
    const Engine::DateTime now = Now(game);
    return HasTime(game) && now < info.EndTime ? Tarvik::TimeDelta::FromSpan(info.EndTime - now)
                                               : Tarvik::TimeDelta();
}

std::unique_ptr<BundleDownloadManager> MakeBundleLoader() {
    if (!Tarvik::IBundlesLoader::Exists()) return nullptr;
    return std::make_unique<BundleDownloadManager>(Tarvik::IBundlesLoader::Current());
}

std::string Day(Engine::DateTime time) {
    return time.ToText("yyyy/MM/dd");
}

std::string Today(const GameState& game) {
    return Day(Now(game));
}

void Report(const std::string& statisticsId, const std::string& activityId, const std::string& begins,
            const std::string& ends, const Parameters& more) {
    Parameters parameters{{"activity_id", activityId}, {"begain_time", begins}, {"valid_time", ends}};
    parameters.insert(parameters.end(), more.begin(), more.end());
    TellPublisher(statisticsId, parameters);
}

void LogReward(const std::string& eventId, const std::string& eventType, Engine::DateTime started,
               int32_t progress, const std::vector<RewardItemInfo>& rewards, const std::string& rewardType) {
    AnalyticsEvent event{"event_chest_reward_received",
                         {{"event_id", eventId},
                          {"event_type", eventType},
                          {"start_date", started.ToIso()},
                          {"event_progress", progress}},
                         rewards,
                         {}};
    if (!rewardType.empty()) event.PropertiesAfterRewards.emplace_back("reward_type", rewardType);
    Tarvik::EventManager::Fire(event);
}

}  // namespace Zadodir::EventSurroundings
