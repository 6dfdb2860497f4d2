// The cloud's scripts, which the game calls by name. A script's result is the "response" in the answer.
#include "engine/core/Text.h"
#include "services/cloud/local/Accounts.h"
#include "services/cloud/local/Boards.h"
#include "services/cloud/local/Entities.h"
#include "services/cloud/local/Groups.h"

namespace Services {

using Engine::Json;

using Script = Json (*)(const Json& input, const CloudCall& call);

static Json Done() {
    Json response;
    response["status"] = 200;
    return response;
}

// A letter to everybody stays, since other players may not have read it.
static Json DeleteLetter(const Json& input, const CloudCall& call) {
    DeleteEntities("letter_entity", [&](const Json& letter) {
        return TextAt(letter, "message_id") == TextAt(input, "message_id") &&
               TextAt(letter, "target_user_id") == call.Player;
    });
    return Done();
}

static Json DescribePlayer(const Json& input, const CloudCall& /*call*/) {
    const std::string id = TextAt(input, "profile_id");
    const Json account = ReadAccount(id);
    if (account.GetMembers().empty()) throw CloudRefusal(CloudReason::Refused, "There is no such player");
    Json response;
    response["profileId"] = id;
    response["playerName"] = TextAt(account, "name");
    response["countryCode"] = TextAt(account, "country");
    response["emailAddress"] = "";
    response["timeZoneOffset"] = 0;
    return response;
}

// ---- Events of groups --------------------------------------------------------------------------------

static std::string PlayersBoard(const Json& input) {
    return Engine::Format("{0}_{1}_players", TextAt(input, "event_name"), TextAt(input, "group_id"));
}
static std::string GroupsBoard(const Json& input) {
    return TextAt(input, "event_name") + "_groups";
}

static Json EnterEvent(const Json& input, const CloudCall& call) {
    CheckMember(TextAt(input, "group_id"), call.Player);
    Json response;
    ChangeGroup(TextAt(input, "group_id"), [&](Json& group) {
        Json& entry = group["data"]["event_metadata"]["events"][TextAt(input, "event_name")];
        if (entry.IsNull()) {
            entry["player_leaderboard"] = PlayersBoard(input);
            entry["player_leaderboard_version"] = 1;
            entry["group_leaderboard"] = GroupsBoard(input);
            entry["group_leaderboard_version"] = 1;
            entry["event_type"] = 0;
            entry["status"] = 1;
            entry["place"] = 0;
            entry["members_count"] = std::ssize(group["members"].GetMembers());
            entry["score"] = 0;
        }
        response["group_event_entry"] = entry;
    });
    return response;
}

static void Post(const std::string& board, const std::string& key, const char* entryType, const Json& input,
                 const CloudCall& call) {
    Json record = ReadBoard(board, call.Now), score;
    record["entryType"] = entryType;
    score["score"] = NumberAt(input, "score");
    AddScore(record, key, {score, call.Player, call.Now, call.Device});
    WriteBoard(board, record);
}

static Json PostTogether(const Json& input, const CloudCall& call) {
    CheckMember(TextAt(input, "group_id"), call.Player);
    Post(PlayersBoard(input), call.Player, "PLAYER", input, call);
    Json response;
    response["player_leaderboard"] = PlayersBoard(input);
    return response;
}
static Json PostInCompetition(const Json& input, const CloudCall& call) {
    Json response = PostTogether(input, call);
    Post(GroupsBoard(input), TextAt(input, "group_id"), "GROUP", input, call);
    response["group_leaderboard"] = GroupsBoard(input);
    return response;
}
static Json PostFinalScore(const Json& input, const CloudCall& call) {
    CheckMember(TextAt(input, "group_id"), call.Player);
    Post("final_groups", TextAt(input, "group_id"), "GROUP", input, call);
    return Done();
}

static Json RunScript(const CloudCall& call) {
    static const std::map<std::string_view, Script> scripts = {
        {"mail/DeleteLetter", &DeleteLetter},
        {"GetPlayerBrainCloudEntity", &DescribePlayer},
        {"clanevent/CreateGroupEventEntry", &EnterEvent},
        {"clanevent/PostGroupEventScores_Competitive", &PostInCompetition},
        {"clanevent/PostGroupEventScores_Cooperative", &PostTogether},
        {"clanevent/PostGroupFinalScores", &PostFinalScore},
    };
    const auto script = scripts.find(call.Text("scriptName"));
    if (script == scripts.end()) throw CloudRefusal(CloudReason::Refused, "There is no such script");
    Json data;
    data["response"] = script->second(call.Parsed("jsonScriptData"), call);
    data["success"] = true;
    return data;
}

const CloudHandlers& ScriptHandlers() {
    static const CloudHandlers handlers = {{"RunScript", &RunScript}};
    return handlers;
}

}  // namespace Services
