#include "game/meta/events/tournaments/TournamentServiceHandler.h"

#include "engine/time/Clock.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/meta/events/tournaments/BaseTournamentWrapper.h"

namespace Zadodir {

using Engine::DateTime;
using Engine::Promise;

static constexpr const char* Service = "BrainCloudTournament";
static constexpr int32_t Everybody = TournamentService::Everybody;

TournamentServiceHandler::TournamentServiceHandler(const Tarvik::IJsonSerializer& serializer,
                                                   float postScoreCooldown, float receiveScoreCooldown,
                                                   std::function<std::string()> getDivisionIdFunc,
                                                   std::string tournamentTemplateName)
    : _tournamentService(serializer),
      _leaderboardService(serializer),
      _tournamentTemplateName(std::move(tournamentTemplateName)),
      _postScoreCooldown(postScoreCooldown),
      _receiveScoreCooldown(receiveScoreCooldown),
      _getDivisionIdFunc(std::move(getDivisionIdFunc)) {}

double TournamentServiceHandler::Now() {
    return Engine::Clock::Current().RealTime();
}

void TournamentServiceHandler::ForceUpdateInfo() {
    _nextUpdateTime = _nextPostTime = _nextJoinDivisionAttemptTime = 0;
}

void TournamentServiceHandler::IncreaseJoinDivisionCooldown() {
    _nextJoinDivisionAttemptTime += 5 * _postScoreCooldown;
}

template <class T>
Promise<T> TournamentServiceHandler::Begin(Mark<T> mark, const Promise<T>& answer,
                                           const std::function<void(const std::exception*)>& afterwards) {
    const Promise<T> result;
    this->*mark = result;
    const Engine::Ref<TournamentServiceHandler> self = this;
    const auto end = [=](const std::exception* failure) {
        afterwards(failure);
        if (self) ((*self).*mark).reset();
    };
    answer
        .Then([result, end](const T& value) {
            result.Resolve(value);
            end(nullptr);
        })
        .Catch([result, end](const std::exception& failure) {
            result.Reject(std::current_exception());
            end(&failure);
        });
    return result;
}

// ---- Divisions ---------------------------------------------------------------------------------------

Promise<TournamentServiceHandler::Division> TournamentServiceHandler::ReceiveDivisionLeaderboardId() {
    _nextJoinDivisionAttemptTime = Now() + _postScoreCooldown;
    const auto join = [service = _tournamentService, set = _getDivisionIdFunc(),
                       code = _tournamentTemplateName](const GetMyDivisionsResult& mine) {
        const std::vector<std::string>* boards = mine.ACTIVE.Find(set);
        return boards && !boards->empty() ? Promise<std::string>::Resolved(boards->front())
                                          : service.JoinDivision(set, code, 0);
    };
    const auto findVersion = [service = _leaderboardService](const std::string& board) {
        return service.GetGlobalLeaderboardVersions(board).Then([board](const LeaderboardVersions& known) {
            if (known.versions.empty()) throw InvalidOperationException("A division's board has no version");
            return Division{board,
                            std::ranges::max(known.versions, {}, &LeaderboardVersion::versionId).versionId};
        });
    };
    const Engine::Ref<TournamentServiceHandler> self = this;
    const auto waitLonger = [self](const std::exception* failure) {
        const auto* refusal = dynamic_cast<const BrainCloudException*>(failure);
        if (self && refusal && refusal->Code == Services::CloudReason::TournamentNotAssociated)
            self->IncreaseJoinDivisionCooldown();
    };
    const Promise<Division> division = _tournamentService.GetMyDivisions().Then(join).Then(findVersion);
    return Begin(&TournamentServiceHandler::_joinDivisionPromise,
                 AnsweredInTime(division, LongestWait, Service, "JoinDivision"), waitLonger);
}

// ---- Scores ------------------------------------------------------------------------------------------

// Points that are posted after the end are dated a second before it, so that they count.
static DateTime TimeOfScores(const BaseTournamentWrapper& tournament) {
    const DateTime now = GameState::Instance().Get<TimeController>().CleanInterpolatedTime(),
                   end = tournament.EventEndTime();
    return now > end && end > DateTime() ? end - Engine::TicksPerSecond : now;
}

// Sets the pending score to the points that are missing on the leaderboard.
Promise<> TournamentServiceHandler::LookAtOwnScore(const Tournament& tournament) const {
    const auto compare = [tournament](const PlayerLeaderboard& board) {
        const auto own =
            std::ranges::find(board.leaderboard, tournament->PlayerId(), &PlayerLeaderboardScore::playerId);
        const int64_t known = own == board.leaderboard.end() ? 0 : own->score;
        tournament->State->PendingScore =
            static_cast<int32_t>(std::clamp<int64_t>(tournament->LocalScore() - known, 0, INT32_MAX));
    };
    return View(*tournament, 0).Then(compare);
}

Promise<TournamentServiceHandler::Scores> TournamentServiceHandler::PostScores(const Tournament& tournament) {
    _nextPostTime = Now() + _postScoreCooldown;
    const std::string board = tournament->DivisionLeaderboard();
    const auto posted = std::make_shared<int32_t>();
    const auto post = [=, service = _tournamentService, time = TimeOfScores(*tournament)] {
        *posted = tournament->PendingScore();
        const auto answer = service.PostTournamentScoreWithResults(
            board, *posted, time, SortOrder::HIGH_TO_LOW, Everybody, Everybody);
        return AnsweredInTime(answer, LongestWait, Service, "PostTournamentScore")
            .Then([tournament](const PostScoresWithResult& result) {
                return Scores{tournament, result.scores};
            });
    };
    const Engine::Ref<TournamentServiceHandler> self = this;
    const auto commit = [=](const std::exception* failure) {
        if (failure) return;
        tournament->ScoreCommited(*posted);
        if (self) self->_certainBoard = board;
    };
    const bool isCertain = std::exchange(_certainBoard, {}) == board;
    return Begin(&TournamentServiceHandler::_postScoresPromise,
                 isCertain ? post() : LookAtOwnScore(tournament).Then(post), commit);
}

Promise<PlayerLeaderboard> TournamentServiceHandler::View(const BaseTournamentWrapper& tournament,
                                                          int32_t neighbours) const {
    return AnsweredInTime(_leaderboardService.GetPlayerGlobalLeaderboardViewByVersion(
                              tournament.DivisionLeaderboard(), neighbours, neighbours,
                              tournament.LeaderboardVersion(), SortOrder::HIGH_TO_LOW),
                          LongestWait, "BrainCloudSocialLeaderboard", "GetGlobalLeaderboardViewByVersion");
}

Promise<TournamentServiceHandler::Scores> TournamentServiceHandler::UpdateDivisionScores(
    const Tournament& tournament) {
    _nextUpdateTime = Now() + _receiveScoreCooldown;
    const auto read = [tournament](const PlayerLeaderboard& board) {
        return Scores{tournament, board.leaderboard};
    };
    return Begin(&TournamentServiceHandler::_updatePromise, View(*tournament, Everybody).Then(read),
                 [](const std::exception*) {});
}

}  // namespace Zadodir
