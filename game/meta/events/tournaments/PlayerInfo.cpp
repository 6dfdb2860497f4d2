/*
 * Builds the rows of a tournament's list, either from a leaderboard record or from the controllers
 * that hold the local player's data. Both ways pass the name through the same sanitizer, so a row
 * looks alike whichever way it was made. The comparer then orders rows by score alone.
 */
#include "game/meta/events/tournaments/PlayerInfo.h"

#include "engine/data/Type.h"
#include "framework/utils/JsonSerializer.h"
#include "framework/utils/StringTools.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/boards/LeaderboardRecords.h"
#include "game/core/player/PlayerInfoController.h"
#include "game/core/state/GameState.h"
#include "game/meta/daily/DailyRewardController.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/vanity/VanityItemsController.h"

namespace Zadodir {

template <class Number>
static int32_t Clamped(Number number) {
    // Clamps before the cast, so a score of 3,000,000,000 becomes 2,147,483,647 and doesn't wrap
    // to a negative number.
    return static_cast<int32_t>(std::clamp<Number>(number, INT32_MIN, INT32_MAX));
}

// Returns -1, the value for "unknown", if the summary isn't an object, the key is missing or the
// value isn't an integer. Negative numbers that fit are returned as they are.
static int32_t ReadSummary(const Engine::Json& summary, const char* key) {
    const Engine::Json* value = summary.IsObject() ? summary.Find(key) : nullptr;
    if (!value || value->GetKind() != Engine::Json::Kind::Integer) return -1;
    const int64_t number = value->AsInteger();
    // A number that clamping changes doesn't fit: 5,000,000,000 is read as -1, not as the largest
    // `int32_t`.
    return number == Clamped(number) ? static_cast<int32_t>(number) : -1;
}

PlayerInfo PlayerInfo::FromScore(const PlayerLeaderboardScore& score) {
    const Engine::Json& summary = score.summaryFriendData;
    return {.DisplayName = Tarvik::StringSanitizer::Sanitize(
                GameState::Instance().Get<PlayerInfoController>().GetName(score.name),
                "Tournament.PlayerInfo.DisplayName"),
            .BrainCloudId = score.playerId,
            .Appearance = PlayerAppearanceInfo::FromString(score.pictureUrl),
            .Scores = Clamped(score.score),
            .Rank = score.rank,
            .CrownLevel = ReadSummary(summary, "daily_crown"),
            .VanityRank = ReadSummary(summary, "tournament_last_rank"),
            .ClanName = Tarvik::JsonExtensions::GetStr(summary, "clan")};
}

// Takes rank and score from the caller, as neither is looked up here. `ClanName` isn't set and
// stays empty.
PlayerInfo PlayerInfo::CreateLocalPlayerInfo(int32_t rank, int32_t score) {
    const GameState& game = GameState::Instance();
    return {.DisplayName = Tarvik::StringSanitizer::Sanitize(game.Get<PlayerInfoController>().GetPlayerName(),
                                                             "Tournament.PlayerInfo.DisplayName"),
            .BrainCloudId = game.Get<CloudController>().UserId(),
            .Appearance = game.Get<VanityItemsController>().PlayerAppearance(),
            .Scores = score,
            .Rank = rank,
            .CrownLevel = game.Get<DailyRewardController>().CrownLevel(),
            .VanityRank = game.Get<TournamentsController>().VanityRank()};
}

void PlayerInfo::Describe(Engine::Fields<PlayerInfo>& f) {
    f.Value("DisplayName", &PlayerInfo::DisplayName);
    f.Value("BrainCloudId", &PlayerInfo::BrainCloudId);
    f.Value("Appearance", &PlayerInfo::Appearance);
    f.Value("Scores", &PlayerInfo::Scores);
    f.Value("Rank", &PlayerInfo::Rank);
    f.Value("CrownLevel", &PlayerInfo::CrownLevel);
    f.Value("VanityRank", &PlayerInfo::VanityRank);
    f.Value("ClanName", &PlayerInfo::ClanName);
}

int32_t PlayerScoresComparer::Compare(const PlayerInfo* x, const PlayerInfo* y) {
    if (!x || !y) return 0;
    // The second comparison converts to 1 or 0. For scores 50 and 80 the result is 1, which puts
    // `x` after `y`; equal scores give 0, so the order among them is left to the sort.
    return x->Scores > y->Scores ? -1 : x->Scores < y->Scores;
}

}  // namespace Zadodir
