#include "services/cloud/local/Boards.h"

#include "engine/core/Text.h"
#include "services/cloud/local/Accounts.h"
#include "services/cloud/local/Calendar.h"
#include "services/cloud/local/Groups.h"
#include "services/cloud/local/MadeUpPlayers.h"

namespace Services {

using Engine::Json;

static constexpr const char* Kind = "boards";
static constexpr int64_t Day = 24 * 3600 * 1000;

// ---- Boards and their versions -----------------------------------------------------------------------

// Boards that have made-up players, as the divisions of tournaments do. `BestScore` is used if CloudCalendar
// has none for the board.
struct BusyBoard {
    std::string_view Id;
    int64_t Players, BestScore;
};
static constexpr BusyBoard BusyBoards[] = {{"st_lb_global", 120, 12000}};
static constexpr int64_t TimeToBest = 28 * Day;

static constexpr std::pair<std::string_view, int64_t> Rotations[] = {
    {"DAILY", Day}, {"WEEKLY", 7 * Day}, {"MONTHLY", 30 * Day}, {"YEARLY", 365 * Day}};

static int64_t PeriodOf(const Json& board) {
    for (const auto& [name, period] : Rotations)
        if (TextAt(board, "rotationType") == name) return period;
    return 0;
}

static void AddVersion(Json& board, const CloudCalendar::Window& window) {
    Json version;
    version["versionId"] = NumberAt(board, "lastVersion") + 1;
    version["startingAt"] = window.Start;
    version["endingAt"] = window.End;
    version["bestScore"] = window.BestScore;
    version["scores"] = Json::NewObject();
    board["lastVersion"] = version["versionId"];
    Json::Items& versions = board["versions"].GetItems();
    versions.push_back(version);
    const auto kept = static_cast<size_t>(std::clamp<int64_t>(NumberAt(board, "retainedCount"), 1, 100));
    if (versions.size() > kept) versions.erase(versions.begin());
}

static Json NewBoard(const std::string& type, const std::string& rotation, int64_t retained) {
    Json board;
    board["leaderboardType"] = type;
    board["rotationType"] = rotation;
    board["retainedCount"] = retained;
    board["versions"] = Json::NewList();
    return board;
}

Json ReadBoard(const std::string& id, int64_t now) {
    if (id.empty()) throw CloudRefusal(CloudReason::Refused, "A board has a name");
    const std::optional<CloudCalendar::Window> window = CloudCalendar::Latest(id, now);
    Json board = CloudFolder::Read(Kind, id);
    if (!board.Find("versions")) board = NewBoard("CUMULATIVE", "NEVER", 5);
    if (board["versions"].GetItems().empty())
        AddVersion(board, window.value_or(CloudCalendar::Window{now, 0}));
    Json& newest = board["versions"].GetItems().back();
    const std::string tournament = TextAt(board, "tournamentCode");
    if (const auto planned =
            CloudCalendar::StartingAt(tournament.empty() ? id : tournament, NumberAt(newest, "startingAt")))
        newest["endingAt"] = planned->End;
    const int64_t period = PeriodOf(board), end = NumberAt(board["versions"].GetItems().back(), "endingAt");
    if (period > 0 && now >= end) {
        const int64_t start = end + (now - end) / period * period;
        AddVersion(board, {start, start + period});
    }
    if (window && window->Start > NumberAt(board["versions"].GetItems().back(), "startingAt"))
        AddVersion(board, *window);
    return board;
}

void WriteBoard(const std::string& id, const Json& board) {
    CloudFolder::Write(Kind, id, board);
}

Json& CurrentScores(Json& board) {
    return board["versions"].GetItems().back()["scores"];
}

static bool MovePlace(Json& version, const std::string& from, const std::string& to) {
    Json* scores = version.Find("scores");
    const Json* place = scores ? scores->Find(from) : nullptr;
    if (!place) return false;
    const Json moved = *place;
    const Json* other = scores->Find(to);
    if (!other || NumberAt(*other, "score") < NumberAt(moved, "score")) (*scores)[to] = moved;
    return scores->Remove(from);
}

void MovePlaces(const std::string& from, const std::string& to) {
    for (const std::string& id : CloudFolder::Ids(Kind)) {
        Json board = CloudFolder::Read(Kind, id);
        Json* versions = board.Find("versions");
        if (!versions || !versions->IsList()) continue;  // a damaged board must not keep the player out
        size_t moved = 0;
        for (Json& version : versions->GetItems()) moved += MovePlace(version, from, to);
        if (moved > 0) WriteBoard(id, board);
    }
}

static const Json& VersionOf(const Json& board, const CloudCall& call) {
    const Json* wanted = call.Arguments.Find("versionId");
    const Json::Items& versions = Need(board, "versions").GetItems();
    if (!wanted || wanted->AsInteger() < 0) return versions.back();
    for (const Json& version : versions)
        if (NumberAt(version, "versionId") == wanted->AsInteger()) return version;
    throw CloudRefusal(CloudReason::Refused, "There is no such version");
}

static std::string EntryTypeOf(const Json& board) {
    return board.Find("entryType") ? TextAt(board, "entryType") : "PLAYER";
}

// ---- Who is there ------------------------------------------------------------------------------------

static Json DescribePlayer(const std::string& id) {
    const Json account = ReadAccount(id);
    Json entry;
    entry["playerId"] = id;
    entry["name"] = TextAt(account, "name");
    entry["pictureUrl"] = TextAt(account, "picture");
    if (const Json* summary = account.Find("summary")) entry["summaryFriendData"] = *summary;
    return entry;
}

static Json DescribeGroup(const std::string& id) {
    const Json group = CloudFolder::Read("groups", id);
    Json entry;
    entry["groupId"] = id;
    entry["groupName"] = TextAt(group, "name");
    if (const Json* summary = group.Find("summaryData")) entry["groupSummaryData"] = *summary;
    return entry;
}

static std::vector<Json> MadeUpOn(const std::string& id, const Json& board, const Json& version,
                                  int64_t now) {
    Contest contest{id,
                    NumberAt(version, "startingAt"),
                    NumberAt(version, "endingAt"),
                    NumberAt(version, "bestScore"),
                    NumberAt(version, "leastScore"),
                    NumberAt(board, "places")};
    if (contest.Places > 0) {  // the board is a division
        contest.Taken = std::ssize(Need(version, "scores").GetMembers());
        return MadeUpPlayers(contest, now);
    }
    const auto busy = std::ranges::find(BusyBoards, id, &BusyBoard::Id);
    if (busy == std::end(BusyBoards)) return {};
    contest.Places = busy->Players;
    if (contest.BestScore == 0) contest.BestScore = busy->BestScore;
    if (contest.End <= contest.Start) {  // the board has no end
        contest.Start -= contest.Start % TimeToBest;
        contest.End = contest.Start + TimeToBest;
    }
    return MadeUpPlayers(contest, now);
}

// Leaves out the players of a division who have no points.
static std::vector<Json> EntriesOf(const std::string& id, const Json& board, const CloudCall& call) {
    const Json& version = VersionOf(board, call);
    std::vector<Json> entries = MadeUpOn(id, board, version, call.Now);
    const bool isOfGroups = EntryTypeOf(board) == "GROUP", isDivision = board.Find("tournamentCode");
    for (const auto& [key, score] : Need(version, "scores").GetMembers()) {
        if (isDivision && NumberAt(score, "score") == 0) continue;
        Json entry = isOfGroups ? DescribeGroup(key) : DescribePlayer(key);
        for (const Engine::JsonMember& each : score.GetMembers()) entry[each.Key] = each.Value;
        entries.push_back(entry);
    }
    const bool lowFirst = call.Arguments.Find("sort") && call.Text("sort") == "LOW_TO_HIGH";
    std::ranges::stable_sort(entries, [&](const Json& a, const Json& b) {
        return lowFirst ? NumberAt(a, "score") < NumberAt(b, "score")
                        : NumberAt(a, "score") > NumberAt(b, "score");
    });
    for (size_t i = 0; i < entries.size(); ++i) entries[i]["rank"] = static_cast<int64_t>(i + 1);
    return entries;
}

// ---- Answers -----------------------------------------------------------------------------------------

// Returns the answer with the entries from `begin` up to, but not including `end`.
static Json Excerpt(const std::string& id, const Json& board, std::vector<Json> entries, int64_t begin,
                    int64_t end, const CloudCall& call) {
    const Json& version = VersionOf(board, call);
    const int64_t count = std::ssize(entries);
    begin = std::clamp<int64_t>(begin, 0, count);
    end = std::clamp<int64_t>(end, begin, count);
    Json data, shown = Json::NewList();
    for (int64_t i = begin; i < end; ++i) {
        entries[i]["index"] = i - begin;
        shown.Add(entries[i]);
    }
    const int64_t endingAt = NumberAt(version, "endingAt");
    data["entryType"] = EntryTypeOf(board);
    data["leaderboardId"] = id;
    data["moreBefore"] = begin > 0;
    data["moreAfter"] = end < count;
    data["timeBeforeReset"] = std::max<int64_t>(endingAt - call.Now, 0);
    data["server_time"] = call.Now;
    data["versionId"] = NumberAt(version, "versionId");
    data["leaderboard"] = shown;
    return data;
}

static Json GetPage(const CloudCall& call) {
    const std::string& id = call.Text("leaderboardId");
    const Json board = ReadBoard(id, call.Now);
    return Excerpt(id, board, EntriesOf(id, board, call), call.Number("startIndex"), call.Number("endIndex"),
                   call);
}

Json ViewRound(const std::string& id, const std::string& key, const Json& board, const CloudCall& call) {
    const std::vector<Json> entries = EntriesOf(id, board, call);
    const auto own = std::ranges::find_if(entries, [&](const Json& entry) {
        return TextAt(entry, "playerId") == key || TextAt(entry, "groupId") == key;
    });
    const int64_t place = own - entries.begin();
    return Excerpt(id, board, entries, place - call.Number("beforeCount"),
                   place + call.Number("afterCount") + 1, call);
}

static Json GetView(const CloudCall& call) {
    const std::string& id = call.Text("leaderboardId");
    const Json board = ReadBoard(id, call.Now);
    // The id tells whether this is a division, because the board's record may be missing.
    const bool isDivision = id.find('^') != id.npos;
    if (isDivision && !Need(VersionOf(board, call), "scores").Find(call.Player))
        throw CloudRefusal(CloudReason::NotInDivision, "The player isn't in this division");
    return ViewRound(id, call.Player, board, call);
}

static Json GetGroupView(const CloudCall& call) {
    const std::string& id = call.Text("leaderboardId");
    return ViewRound(id, call.Text("groupId"), ReadBoard(id, call.Now), call);
}

// Players without a score come last.
static Json ListScores(const CloudCall& call, const char* member, Json::Items players) {
    const Json board = ReadBoard(call.Text("leaderboardId"), call.Now);
    Json list = Json::NewList();
    for (const Json& id : players) {
        Json entry;
        entry["playerId"] = id;
        entry["name"] = TextAt(ReadAccount(id.AsText()), "name");
        if (const Json* score = Need(VersionOf(board, call), "scores").Find(id.AsText()))
            for (const Engine::JsonMember& each : score->GetMembers()) entry[each.Key] = each.Value;
        list.Add(entry);
    }
    std::ranges::stable_sort(list.GetItems(), std::greater(), [](const Json& entry) {
        const Json* score = entry.Find("score");
        return score ? score->AsInteger() : INT64_MIN;
    });
    Json data = Excerpt(call.Text("leaderboardId"), board, {}, 0, 0, call);
    data.Remove("leaderboard");
    data[member] = list;
    return data;
}

static Json GetFriends(const CloudCall& call) {
    Json::Items players = Need(ReadAccount(call.Player), "friends").GetItems();
    players.push_back(call.Player);
    return ListScores(call, "social_leaderboard", players);
}

static Json GetGroupMembers(const CloudCall& call) {
    const Json group = CloudFolder::Read("groups", call.Text("groupId"));
    Json::Items players;
    if (const Json* members = group.Find("members"))
        for (const Engine::JsonMember& member : members->GetMembers()) players.push_back(member.Key);
    return ListScores(call, "leaderboard", players);
}

static Json GetVersions(const CloudCall& call) {
    const std::string& id = call.Text("leaderboardId");
    const Json board = ReadBoard(id, call.Now);
    const int64_t days = PeriodOf(board) / Day;
    Json data, versions = Json::NewList();
    for (const Json& version : Need(board, "versions").GetItems()) {
        Json shown;
        for (const char* same : {"versionId", "startingAt", "endingAt"}) shown[same] = Need(version, same);
        shown["rotationType"] = Need(board, "rotationType");
        shown["numDaysToRotate"] = days;
        versions.Add(shown);
    }
    data["entryType"] = EntryTypeOf(board);
    data["leaderboardId"] = id;
    data["numDaysToRotate"] = days;
    for (const char* same : {"leaderboardType", "rotationType", "retainedCount"})
        data[same] = Need(board, same);
    data["versions"] = versions;
    return data;
}

// ---- Posting -----------------------------------------------------------------------------------------

static int64_t Combined(const std::string& type, int64_t old, int64_t posted) {
    if (type == "HIGH_VALUE") return std::max(old, posted);
    if (type == "LOW_VALUE") return std::min(old, posted);
    return type == "LAST_VALUE" ? posted : old + posted;
}

void AddScore(Json& board, const std::string& key, const CloudCall& call) {
    Json& scores = CurrentScores(board);
    const Json* old = scores.Find(key);
    Json entry = old ? *old : Json::NewObject();
    if (!old) entry["createdAt"] = call.Now;
    entry["score"] =
        old ? Combined(TextAt(board, "leaderboardType"), NumberAt(*old, "score"), call.Number("score"))
            : call.Number("score");
    entry["updatedAt"] = call.Now;
    const Json* extra = call.Arguments.Find("jsonData");
    if (extra && extra->IsText()) entry["data"] = call.Parsed("jsonData");
    scores[key] = entry;
}

static Json Post(const CloudCall& call, Json board, const std::string& key) {
    AddScore(board, key, call);
    WriteBoard(call.Text("leaderboardId"), board);
    return Json::NewObject();
}

static Json PostScore(const CloudCall& call) {
    return Post(call, ReadBoard(call.Text("leaderboardId"), call.Now), call.Player);
}

static Json PostGroupScore(const CloudCall& call) {
    CheckMember(call.Text("groupId"), call.Player);
    Json board = ReadBoard(call.Text("leaderboardId"), call.Now);
    board["entryType"] = "GROUP";
    return Post(call, board, call.Text("groupId"));
}

static Json PostDynamicScore(const CloudCall& call) {
    const std::string& id = call.Text("leaderboardId");
    if (!CloudFolder::Read(Kind, id).GetMembers().empty()) return PostScore(call);
    Json board =
        NewBoard(call.Text("leaderboardType"), call.Text("rotationType"), call.Number("retainedCount"));
    AddVersion(board, {call.Now, PeriodOf(board) > 0 ? call.Number("rotationReset") : 0});
    return Post(call, board, call.Player);
}

static Json RemoveScore(const CloudCall& call) {
    const std::string& id = call.Text("leaderboardId");
    Json board = ReadBoard(id, call.Now);
    const int64_t version = NumberAt(VersionOf(board, call), "versionId");
    int64_t removed = 0;
    for (Json& each : board["versions"].GetItems())
        if (NumberAt(each, "versionId") == version) removed += each["scores"].Remove(call.Player);
    WriteBoard(id, board);
    Json data;
    data["numScoresRemoved"] = removed;
    return data;
}

const CloudHandlers& BoardHandlers() {
    static const CloudHandlers handlers = {
        {"GetGlobalLeaderboardPage", &GetPage},
        {"GetGlobalLeaderboardPageByVersion", &GetPage},
        {"GetGlobalLeaderboardView", &GetView},
        {"GetGlobalLeaderboardViewByVersion", &GetView},
        {"GetGlobalLeaderboardVersions", &GetVersions},
        {"GetSocialLeaderboard", &GetFriends},
        {"GetSocialLeaderboardByVersion", &GetFriends},
        {"RemovePlayerScore", &RemoveScore},
        {"PostScoreToLeaderboard", &PostScore},
        {"PostScoreToDynamicLeaderboardUTC", &PostDynamicScore},
        {"GetGroupSocialLeaderboard", &GetGroupMembers},
        {"GetGroupSocialLeaderboardByVersion", &GetGroupMembers},
        {"GetGroupLeaderboardViewByVersion", &GetGroupView},
        {"PostScoreToGroupLeaderboard", &PostGroupScore},
    };
    return handlers;
}

}  // namespace Services
