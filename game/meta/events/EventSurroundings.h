// Functions through which limited-time events use the clock, the player's progress, bundles and statistics.
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/DateTime.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

class BundleDownloadManager;
class GameState;
struct BaseEventInfo;
struct RewardItemInfo;

namespace EventSurroundings {

using Parameters = std::vector<std::pair<std::string, std::string>>;

Engine::DateTime Now(const GameState& game);
int32_t FinishedLevels(const GameState& game);
bool HasTime(const GameState& game);   // true if the time is known
bool IsOnline(const GameState& game);  // true if there is a network and the time is known
bool IsInTime(const GameState& game, const BaseEventInfo& info, float marginSec);
bool IsOver(const GameState& game, const BaseEventInfo& info);
Tarvik::TimeDelta TimeLeft(const GameState& game, const BaseEventInfo& info);
std::unique_ptr<BundleDownloadManager> MakeBundleLoader();

std::string Day(Engine::DateTime time);  // such as 2026/04/01
std::string Today(const GameState& game);
void Report(const std::string& statisticsId, const std::string& activityId, const std::string& begins,
            const std::string& ends, const Parameters& more);

// For analytics. `rewardType` is only set for tournaments.
void LogReward(const std::string& eventId, const std::string& eventType, Engine::DateTime started,
               int32_t progress, const std::vector<RewardItemInfo>& rewards,
               const std::string& rewardType = {});

}  // namespace EventSurroundings

}  // namespace Zadodir
