// The player's score on a leaderboard that all players share. New points wait here until they are posted. An
// unanswered post fails after `LongestWait`, but its points may have arrived. So the score is read from the
// leaderboard before the next post.
#pragma once

#include "framework/events/EventBus.h"
#include "game/cloud/boards/LeaderboardService.h"
#include "game/meta/events/star_tournament/LeaderboardState.h"

namespace Zadodir {

struct TournamentDivision;

// `View`: this player's neighbours in the ranking. `TopAndPlayer`: the best players, and this player at any
// rank.
NAMED_ENUM(LeaderboardViewType, View = 0, Top = 1, TopAndPlayer = 2)

class LeaderboardWrapper final : public Engine::Referable {
public:
    static constexpr float LongestWait = 30;  // seconds until a request counts as failed

    using Entry = LeaderboardLocalStorage::Entry;
    struct Settings {
        LeaderboardViewType ViewType = LeaderboardViewType::TopAndPlayer;
        float PostScoreCooldown = 0, ReceiveScoreCooldown = 0;  // seconds
        int32_t ViewWindowSize = 50;
        Engine::DateTime StartTime;  // selects the leaderboard's version: the one that ran at this time
    };

    Tarvik::EventBus<const LeaderboardState&> OnScoreCommited;
    Tarvik::EventBus<const LeaderboardData&> OnScoreUpdated;

    LeaderboardWrapper(const Tarvik::IJsonSerializer& serializer, std::shared_ptr<LeaderboardState> state,
                       std::shared_ptr<LeaderboardLocalStorage> localStorage, const Settings& settings);

    int32_t PlayerRank() const { return _state->Rank; }
    int32_t LastSeenRank() const { return _state->PreviousRank; }
    int32_t Score() const { return _state->SavedScore; }
    int32_t PendingScore() const { return _state->PendingScore; }
    const std::shared_ptr<TournamentDivision>& ScoresDivision() const { return _scoresDivision; }
    // True if the last failed download of the scores got status 400, as for a deleted leaderboard.
    bool IsGone() const { return _isGone; }
    void UpdateSeenRank() { _state->PreviousRank = _state->Rank; }

    void AddScore(int32_t score, bool tryPost, bool updateAfter);
    void RequestScoreUpdate();  // does nothing during `ReceiveScoreCooldown`
    void UpdateAndPostPending();
    Engine::Promise<> PostScores(bool updateLeaderboard);
    Engine::Promise<Entry> UpdateScores();

    bool CanPassPostCooldown() const { return Now() > _nextPostTime; }
    bool CanPassUpdateScoresCooldown() const { return Now() > _nextUpdateTime; }
    void ResetPostScoreCooldown() { _nextPostTime = 0; }
    void ForceUpdateInfo() { _nextPostTime = _nextUpdateTime = 0; }

private:
    // A post reads the score from the leaderboard first if `SavedScore` was confirmed more than this many
    // seconds ago.
    static constexpr double TimeUntilDoubt = 600;

    static double Now();  // real seconds since the game's start
    bool IsCertain() const { return Now() < _certainUntil; }

    Engine::Task Post(Engine::Promise<> result, bool updateLeaderboard);
    Engine::Promise<> FindVersion();
    void TakeVersion(const LeaderboardVersions& known);
    Engine::Task SendPending();
    void TakeOwnScore(const PlayerLeaderboardScore* own);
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
    double _certainUntil = 0;
    // Changes when a post begins or ends. Scores that were requested before may be outdated.
    int _posts = 0;
    bool _isGone = false;
};

}  // namespace Zadodir
