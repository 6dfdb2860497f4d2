// The player on a board that all players share. What they win waits here until the board has taken it, and the best of all
// are at hand as they were last.
//
// A request that nobody answers fails in the end. A post may have arrived though nothing is heard of it: the next one looks
// first at what the board has, so that nothing counts twice.
#pragma once

#include "framework/events/EventBus.h"
#include "game/cloud/boards/LeaderboardService.h"
#include "game/meta/events/star_tournament/LeaderboardState.h"

namespace Zadodir {

struct TournamentDivision;

// TopAndPlayer: the best, and the player wherever they are.
NAMED_ENUM(LeaderboardViewType, View = 0, Top = 1, TopAndPlayer = 2)

class LeaderboardWrapper final : public Engine::Referable {
public:
    static constexpr float LongestWait = 30;  // seconds; no answer until then means that none will come

    using Entry = LeaderboardLocalStorage::Entry;
    struct Settings {
        LeaderboardViewType ViewType = LeaderboardViewType::TopAndPlayer;
        float PostScoreCooldown = 0, ReceiveScoreCooldown = 0;  // seconds
        int32_t ViewWindowSize = 50;                            // places
        Engine::DateTime StartTime;  // what is won from then on belongs to the version that was there
    };

    Tarvik::EventBus<const LeaderboardState&> OnScoreCommited;
    Tarvik::EventBus<const LeaderboardData&> OnScoreUpdated;

    LeaderboardWrapper(const Tarvik::IJsonSerializer& serializer, std::shared_ptr<LeaderboardState> state,
                       std::shared_ptr<LeaderboardLocalStorage> localStorage, const Settings& settings);

    int32_t PlayerRank() const { return _state->Rank; }
    int32_t LastSeenRank() const { return _state->PreviousRank; }
    int32_t Score() const { return _state->SavedScore; }
    int32_t PendingScore() const { return _state->PendingScore; }
    const std::shared_ptr<TournamentDivision>& ScoresDivision() const { return _scoresDivision; }  // or none
    bool IsGone() const { return _isGone; }  // the cloud doesn't keep it any more
    void UpdateSeenRank() { _state->PreviousRank = _state->Rank; }

    // Tries to post when asked to, and to look at the board afterwards.
    void AddScore(int32_t score, bool tryPost, bool updateAfter);
    void RequestScoreUpdate();    // unless it was asked for a moment ago
    void UpdateAndPostPending();  // where there is a network
    Engine::Promise<> PostScores(bool updateLeaderboard);
    Engine::Promise<Entry> UpdateScores();

    bool CanPassPostCooldown() const { return Now() > _nextPostTime; }
    bool CanPassUpdateScoresCooldown() const { return Now() > _nextUpdateTime; }
    void ResetPostScoreCooldown() { _nextPostTime = 0; }
    void ForceUpdateInfo() { _nextPostTime = _nextUpdateTime = 0; }

private:
    static constexpr double TimeUntilDoubt = 600;  // seconds; after that the board may have changed

    static double Now();  // real seconds since the start
    bool IsCertain() const { return Now() < _certainUntil; }

    Engine::Task Post(Engine::Promise<> result, bool updateLeaderboard);
    Engine::Promise<> FindVersion();
    void TakeVersion(const LeaderboardVersions& known);
    Engine::Task SendPending();
    void TakeOwnScore(const PlayerLeaderboardScore* own);  // none: the player isn't there
    Engine::Task Download(Engine::Promise<Entry> result);
    Engine::Promise<PlayerLeaderboard> GetLeaderboardView() const;
    Engine::Promise<PlayerLeaderboard> GetPlayerScoreOnly(int32_t version) const;
    Entry SaveScores(const PlayerLeaderboard& board);
    void ShowScores(const LeaderboardData& entry);
    void TakeOwnPlace(LeaderboardData& entry, const PlayerLeaderboardScore* own, Engine::DateTime asked,
                      int posts);
    Engine::Task AddOwnPlace(Entry entry, Engine::DateTime asked, int posts);

    LeaderboardService _leaderboardService;
    std::shared_ptr<LeaderboardState> _state;
    std::shared_ptr<LeaderboardLocalStorage> _localStorage;
    Settings _settings;
    double _nextUpdateTime = 0, _nextPostTime = 0;
    std::optional<Engine::Promise<>> _postScoresPromise;
    std::shared_ptr<TournamentDivision> _scoresDivision;
    double _certainUntil = 0;  // so long the board has all that isn't pending here
    int _posts = 0;            // begun or over
    bool _isGone = false;
};

}  // namespace Zadodir
