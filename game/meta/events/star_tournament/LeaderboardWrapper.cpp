#include "game/meta/events/star_tournament/LeaderboardWrapper.h"

#include "engine/time/Clock.h"
#include "framework/utils/TimeDelta.h"
#include "game/cloud/CloudController.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/device/NetworkController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/meta/events/tournaments/TournamentDivision.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Task;
using Tarvik::Log;

static constexpr SortOrder BestFirst = SortOrder::HIGH_TO_LOW;
static constexpr int32_t CurrentVersion = -1;

static bool HasNetwork() {
    return GameState::Instance().Get<NetworkController>().IsAvailable();
}
static const PlayerLeaderboardScore* FindOwn(const PlayerLeaderboard& board) {
    const std::string id = GameState::Instance().Get<CloudController>().UserId();
    const auto own = std::ranges::find(board.leaderboard, id, &PlayerLeaderboardScore::playerId);
    return own == board.leaderboard.end() ? nullptr : &*own;
}
static int32_t ToScore(int64_t score) {
    return static_cast<int32_t>(std::clamp<int64_t>(score, 0, INT32_MAX));
}
template <class T>
static Promise<T> InTime(const Promise<T>& request) {
    return AnsweredInTime(request, LeaderboardWrapper::LongestWait, "BrainCloudSocialLeaderboard",
                          "Leaderboard");
}

LeaderboardWrapper::LeaderboardWrapper(const Tarvik::IJsonSerializer& serializer,
                                       std::shared_ptr<LeaderboardState> state,
                                       std::shared_ptr<LeaderboardLocalStorage> localStorage,
                                       const Settings& settings)
    : _leaderboardService(serializer),
      _state(std::move(state)),
      _localStorage(std::move(localStorage)),
      _settings(settings) {
    if (const Entry known =
            _localStorage->GetLeaderboardInfo(_state->LeaderboardName, _state->LeaderboardVersion))
        ShowScores(*known);
}

double LeaderboardWrapper::Now() {
    return Engine::Clock::Current().RealTime();
}

void LeaderboardWrapper::ShowScores(const LeaderboardData& entry) {
    _scoresDivision = std::make_shared<TournamentDivision>();
    _scoresDivision->DivisionId =
        LeaderboardLocalStorage::GetEntryName(entry.LeaderboardName, entry.LeaderboardVersion);
    _scoresDivision->UpdateTime = entry.UpdateTime;
    for (const std::shared_ptr<PlayerInfo>& player : entry.Places) {
        if (!player) continue;
        if (player->BrainCloudId.empty())
            // `Players` finds players by their id, so a player without an id is only in `Places`.
            _scoresDivision->Places.push_back(player);
        else
            _scoresDivision->Add(*player);
    }
}

// ---- The player's score ------------------------------------------------------------------------------

void LeaderboardWrapper::AddScore(int32_t score, bool tryPost, bool updateAfter) {
    _state->PendingScore += score;
    if (tryPost && CanPassPostCooldown() && HasNetwork()) PostScores(updateAfter);
}

void LeaderboardWrapper::RequestScoreUpdate() {
    if (CanPassUpdateScoresCooldown()) UpdateAndPostPending();
}

void LeaderboardWrapper::UpdateAndPostPending() {
    if (!HasNetwork()) return;
    if (_state->PendingScore >= 1)
        PostScores(true);
    else
        UpdateScores();
}

Promise<> LeaderboardWrapper::PostScores(bool updateLeaderboard) {
    if (_postScoresPromise) return *_postScoresPromise;
    const Promise<> result;
    _postScoresPromise = result;
    _nextPostTime = Now() + _settings.PostScoreCooldown;
    Engine::Tasks::Current().Start(this, Post(result, updateLeaderboard));
    return result;
}

Task LeaderboardWrapper::Post(Promise<> result, bool updateLeaderboard) {
    std::exception_ptr failure;
    ++_posts;
    try {
        co_await SendPending();
    } catch (const std::exception& fault) {
        Log::TraceErrorFormat(GameLogTag::Leaderboards, "LeaderboardWrapper.PostScores: Exception {0}",
                              fault.what());
        failure = std::current_exception();
    }
    ++_posts;
    _postScoresPromise.reset();
    if (failure) {
        result.Reject(failure);
        co_return;
    }
    result.Resolve();
    OnScoreCommited.Fire(*_state);
    if (updateLeaderboard) UpdateScores();
}

// Finds the version of the leaderboard that ran when the tournament began, because the leaderboard may have
// been reset since. If there is no such version, the newest one is taken.
Promise<> LeaderboardWrapper::FindVersion() {
    if (_state->LeaderboardVersion >= 0) return Promise<>::Resolved();
    const Engine::Ref<LeaderboardWrapper> self = this;
    return InTime(_leaderboardService.GetGlobalLeaderboardVersions(_state->LeaderboardName))
        .Then([self](const LeaderboardVersions& known) {
            if (self) self->TakeVersion(known);
        });
}

void LeaderboardWrapper::TakeVersion(const LeaderboardVersions& known) {
    if (known.versions.empty()) throw InvalidOperationException("The board has no version");
    const int64_t start = Tarvik::TimeUtils::ConvertToUnixMsTimestamp(_settings.StartTime);
    const auto own = std::ranges::find_if(known.versions, [start](const LeaderboardVersion& each) {
        return each.startingAt <= start && (start < each.endingAt || each.endingAt <= each.startingAt);
    });
    if (own != known.versions.end()) {
        _state->LeaderboardVersion = own->versionId;
        return;
    }
    _state->LeaderboardVersion =
        std::ranges::max(known.versions, {}, &LeaderboardVersion::versionId).versionId;
    _state->PendingScore = 0;  // the pending points don't count for the newest version
}

Task LeaderboardWrapper::SendPending() {
    const auto version = FindVersion();
    co_await version;
    if (!IsCertain()) {
        const auto own = GetPlayerScoreOnly(CurrentVersion);
        const PlayerLeaderboard board = co_await own;
        // The leaderboard was reset, so the pending points come too late.
        if (board.versionId != _state->LeaderboardVersion) {
            _state->PendingScore = 0;
            co_return;
        }
        TakeOwnScore(FindOwn(board));
    }
    _certainUntil = 0;
    const int32_t posted = _state->PendingScore;
    const auto answer = InTime(_leaderboardService.PostScoreToLeaderboard(_state->LeaderboardName, posted));
    co_await answer;
    _state->PendingScore -= posted;
    _state->SavedScore += posted;
    _certainUntil = Now() + TimeUntilDoubt;
}

// Some pending points may be on the leaderboard already, for example after an unanswered post. Unless
// `IsCertain`, only the points that the leaderboard lacks stay pending.
void LeaderboardWrapper::TakeOwnScore(const PlayerLeaderboardScore* own) {
    const int64_t all = int64_t{_state->SavedScore} + _state->PendingScore, known = own ? own->score : 0;
    _state->SavedScore = ToScore(known);
    if (!IsCertain()) _state->PendingScore = ToScore(all - known);
    _certainUntil = Now() + TimeUntilDoubt;
}

// ---- All players' scores -----------------------------------------------------------------------------

Promise<LeaderboardWrapper::Entry> LeaderboardWrapper::UpdateScores() {
    const Promise<Entry> result;
    _nextUpdateTime = Now() + _settings.ReceiveScoreCooldown;
    Engine::Tasks::Current().Start(this, Download(result));
    return result;
}

Task LeaderboardWrapper::Download(Promise<Entry> result) {
    const int posts = _posts;
    // `UpdateTime` is the time of the request, because the device may sleep before the answer comes.
    const Engine::DateTime asked = GameState::Instance().Get<TimeController>().InterpolatedTime();
    Entry entry;
    std::exception_ptr failure;
    try {
        const auto version = FindVersion();
        co_await version;
        const auto view = GetLeaderboardView();
        const PlayerLeaderboard board = co_await view;
        entry = SaveScores(board);
        const PlayerLeaderboardScore* own = FindOwn(board);
        if (own || _settings.ViewType != LeaderboardViewType::TopAndPlayer)
            TakeOwnPlace(*entry, own, asked, posts);
        else
            co_await AddOwnPlace(entry, asked, posts);
    } catch (const std::exception& fault) {
        const auto* refusal = dynamic_cast<const BrainCloudException*>(&fault);
        _isGone = refusal && refusal->Status == 400;
        failure = std::current_exception();
    }
    if (failure) {
        result.Reject(failure);
        co_return;
    }
    result.Resolve(entry);
    OnScoreUpdated.Fire(*entry);
}

Promise<PlayerLeaderboard> LeaderboardWrapper::GetLeaderboardView() const {
    const std::string& name = _state->LeaderboardName;
    const int32_t version = _state->LeaderboardVersion, count = _settings.ViewWindowSize;
    return InTime(_settings.ViewType == LeaderboardViewType::View
                      ? _leaderboardService.GetPlayerGlobalLeaderboardViewByVersion(
                            name, count / 2, count / 2, version, BestFirst)
                      : _leaderboardService.GetPlayerGlobalLeaderboardPageByVersion(name, 0, count, version,
                                                                                    BestFirst));
}

Promise<PlayerLeaderboard> LeaderboardWrapper::GetPlayerScoreOnly(int32_t version) const {
    return InTime(_leaderboardService.GetPlayerGlobalLeaderboardViewByVersion(_state->LeaderboardName, 0, 0,
                                                                              version, BestFirst));
}

LeaderboardWrapper::Entry LeaderboardWrapper::SaveScores(const PlayerLeaderboard& board) {
    const Entry entry = _localStorage->GetOrCreateLeaderboardInfo(_state->LeaderboardName, board.versionId);
    if (!entry) {
        _scoresDivision = nullptr;
        throw InvalidOperationException(Engine::Format("Cannot create leaderboard info for {0}, {1}",
                                                       _state->LeaderboardName, board.versionId));
    }
    entry->Places.clear();
    for (const PlayerLeaderboardScore& score : board.leaderboard)
        entry->Places.push_back(std::make_shared<PlayerInfo>(PlayerInfo::FromScore(score)));
    ShowScores(*entry);
    return entry;
}

// `UpdateTime` is set together with the player's rank, because the prizes depend on both.
void LeaderboardWrapper::TakeOwnPlace(LeaderboardData& entry, const PlayerLeaderboardScore* own,
                                      Engine::DateTime asked, int posts) {
    _state->Rank = own ? own->rank : 0;
    if (posts == _posts) TakeOwnScore(own);  // a post in the meantime may have made this score outdated
    entry.UpdateTime = asked;
    ShowScores(entry);
}

Task LeaderboardWrapper::AddOwnPlace(Entry entry, Engine::DateTime asked, int posts) {
    try {
        const auto request = GetPlayerScoreOnly(_state->LeaderboardVersion);
        const PlayerLeaderboard board = co_await request;
        const PlayerLeaderboardScore* own = FindOwn(board);
        if (own) entry->Places.push_back(std::make_shared<PlayerInfo>(PlayerInfo::FromScore(*own)));
        TakeOwnPlace(*entry, own, asked, posts);
    } catch (const std::exception&) {  // the best players are shown without the player's own row
    }
}

}  // namespace Zadodir
