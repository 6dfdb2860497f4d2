// Tournaments. A player who joins one gets a place in a division, a board whose id ends with a number:
// "League1_SubLeague1^3".
#include "engine/core/Text.h"
#include "services/cloud/local/Boards.h"
#include "services/cloud/local/Calendar.h"

namespace Services {

using Engine::Json;

static constexpr int64_t Places = 30;
// Scores that were won before a tournament's end are still taken for so many milliseconds after it.
static constexpr int64_t TimeToPost = 3LL * 60 * 1000;
// A tournament that CloudCalendar doesn't know runs from Monday to Monday. The first Monday of 1970 was the
// 5th of January.
static constexpr int64_t Week = 7LL * 24 * 3600 * 1000, FirstMonday = 4LL * 24 * 3600 * 1000;

// The tournaments, each with about the final score of its best made-up player. The calendar can set another
// score.
static constexpr std::pair<std::string_view, int64_t> Templates[] = {{"PlayerTournamentTemplate", 600},
                                                                     {"StarTournamentTemplate", 3000}};

static bool IsDivision(const Json& board) {
    return board.Find("tournamentCode");
}
static int64_t EndOf(const Json& division) {
    return NumberAt(Need(division, "versions").GetItems().back(), "endingAt");
}
static bool IsRunning(const Json& division, const CloudCall& call) {
    return call.Now < EndOf(division);
}
static std::string SetOf(const std::string& id) {
    return id.substr(0, id.rfind('^'));
}

static std::vector<std::pair<int64_t, std::string>> DivisionsOf(const std::string& set) {
    std::vector<std::pair<int64_t, std::string>> found;
    for (const std::string& id : CloudFolder::Ids("boards")) {
        int64_t number = 0;
        if (SetOf(id) == set && Engine::TryParse(id.substr(id.rfind('^') + 1), number))
            found.emplace_back(number, id);
    }
    std::ranges::sort(found, std::greater());
    return found;
}

static Json GetMyDivisions(const CloudCall& call) {
    Json data;
    for (const char* phase : {"ACTIVE", "PENDING", "CLAIMABLE", "COMPLETE"}) data[phase] = Json::NewObject();
    for (const std::string& id : CloudFolder::Ids("boards")) {
        Json board = ReadBoard(id, call.Now);
        if (IsDivision(board) && CurrentScores(board).Find(call.Player))
            data[IsRunning(board, call) ? "ACTIVE" : "COMPLETE"][SetOf(id)].Add(id);
    }
    return data;
}

static CloudCalendar::Window CurrentWindow(const CloudCall& call) {
    const std::string& code = call.Text("tournamentCode");
    const int64_t monday = (call.Now - FirstMonday) / Week * Week + FirstMonday;
    if (!CloudCalendar::Has(code)) return {monday, monday + Week};
    const std::optional<CloudCalendar::Window> window = CloudCalendar::Latest(code, call.Now);
    if (!window || window->End <= call.Now)
        throw CloudRefusal(CloudReason::TournamentNotAssociated, "The tournament isn't running");
    return *window;
}

static Json NewDivision(const std::string& code, int64_t usualBest, const CloudCalendar::Window& window) {
    Json version, board;
    version["versionId"] = 1;
    version["bestScore"] = window.BestScore > 0 ? window.BestScore : usualBest;
    version["leastScore"] = window.LeastScore;
    version["startingAt"] = window.Start;
    version["endingAt"] = window.End;
    version["scores"] = Json::NewObject();
    board["tournamentCode"] = code;
    board["places"] = Places;
    board["leaderboardType"] = "CUMULATIVE";
    board["rotationType"] = "NEVER";
    board["retainedCount"] = 1;
    board["versions"].Add(version);
    return board;
}

// Returns the running division in which the player already is, or one with a free place, or a new id.
static std::string FindDivision(const std::string& set, const CloudCall& call) {
    const auto all = DivisionsOf(set);
    std::string free = Engine::Format("{0}^{1}", set, all.empty() ? 1 : all.front().first + 1);
    for (const auto& [number, id] : all) {
        Json division = ReadBoard(id, call.Now);
        if (!IsRunning(division, call)) continue;
        const Json& scores = CurrentScores(division);
        if (scores.Find(call.Player)) return id;
        if (std::ssize(scores.GetMembers()) < Places) free = id;
    }
    return free;
}

static Json JoinDivision(const CloudCall& call) {
    const auto kind = std::ranges::find(Templates, call.Text("tournamentCode"),
                                        &std::pair<std::string_view, int64_t>::first);
    if (kind == std::end(Templates))
        throw CloudRefusal(CloudReason::TournamentNotAssociated, "There is no such tournament");
    const CloudCalendar::Window window = CurrentWindow(call);
    const std::string id = FindDivision(call.Text("divisionSetId"), call);
    Json board = ReadBoard(id, call.Now);
    if (!IsDivision(board)) board = NewDivision(call.Text("tournamentCode"), kind->second, window);
    Json& scores = CurrentScores(board);
    if (!scores.Find(call.Player)) {
        scores[call.Player]["score"] = call.Number("initialScore");
        scores[call.Player]["createdAt"] = call.Now;
        scores[call.Player]["updatedAt"] = call.Now;
    }
    WriteBoard(id, board);
    Json data;
    data["leaderboardId"] = id;
    return data;
}

// Ignores the call's "initialScore", which is for players who haven't joined yet: they are refused here.
static Json PostScore(const CloudCall& call) {
    const std::string& id = call.Text("leaderboardId");
    Json board = ReadBoard(id, call.Now);
    if (!IsDivision(board) || !CurrentScores(board).Find(call.Player))
        throw CloudRefusal(CloudReason::NotInDivision, "The player isn't in this division");
    const int64_t end = EndOf(board), time = call.Number("time");
    if (time < NumberAt(board["versions"].GetItems().front(), "startingAt") || time >= end ||
        call.Now >= end + TimeToPost)
        throw CloudRefusal(CloudReason::TournamentNotAssociated, "That wasn't won in this tournament");
    AddScore(board, call.Player, call);
    WriteBoard(id, board);
    Json data;
    data["leaderboardId"] = id;
    if (call.Arguments.Find("beforeCount"))
        data["scores"] = ViewRound(id, call.Player, board, call)["leaderboard"];
    return data;
}

const CloudHandlers& TournamentHandlers() {
    static const CloudHandlers handlers = {
        {"GetMyDivisions", &GetMyDivisions},
        {"JoinDivision", &JoinDivision},
        {"PostTournamentScoreUTC", &PostScore},
        {"PostTournamentScoreWithResultsUTC", &PostScore},
    };
    return handlers;
}

}  // namespace Services
