// Records for events in which groups of players compete or work together: the requests and responses of the
// cloud's scripts, and what a group stores about its events.
#pragma once

#include "engine/data/JsonRecord.h"

namespace Zadodir {

NAMED_ENUM(GroupEventType, Competitive = 0, Cooperative = 1)
NAMED_ENUM(GroupEventStatus, Prepared = 0, Started = 1, Finished = 2)

// ---- What a group stores about its events

struct GroupEventData {
    std::string player_leaderboard, group_leaderboard;
    // Each version belongs to the leaderboard with the same beginning of its name.
    int32_t player_leaderboard_version = 0, group_leaderboard_version = 0;
    // An unfilled record reads as a competitive event that is prepared, with place and score 0, so
    // these values alone don't show that the cloud sent anything.
    GroupEventType event_type = GroupEventType::Competitive;
    GroupEventStatus status = GroupEventStatus::Prepared;
    int32_t place = 0, members_count = 0, score = 0;

    // The quoted names are the keys in the stored JSON. They link the members to it, so the order
    // here may differ from the order of declaration.
    static void Describe(Engine::Fields<GroupEventData>& f) {
        f.Value("player_leaderboard", &GroupEventData::player_leaderboard);
        f.Value("player_leaderboard_version", &GroupEventData::player_leaderboard_version);
        f.Value("group_leaderboard", &GroupEventData::group_leaderboard);
        f.Value("group_leaderboard_version", &GroupEventData::group_leaderboard_version);
        f.Value("event_type", &GroupEventData::event_type);
        f.Value("status", &GroupEventData::status);
        f.Value("place", &GroupEventData::place);
        f.Value("members_count", &GroupEventData::members_count);
        f.Value("score", &GroupEventData::score);
    }
};

// Part of the group's own data, under "event_metadata" in `StandardGroupDataContainer`, so it
// needs no group id, unlike `GroupMetadata`.
struct StandardEventMetadata {
    int32_t league = 0;
    Engine::OrderedMap<std::string, GroupEventData> events;

    static void Describe(Engine::Fields<StandardEventMetadata>& f) {
        f.Value("league", &StandardEventMetadata::league);
        f.Value("events", &StandardEventMetadata::events);
    }
};

// A shorter form of `GroupEventData`, as `CustomGroupService` returns it.
struct GroupEvent {
    // `status` is plain text here, not a `GroupEventStatus`, so the two can't be compared
    // directly.
    std::string group_leaderboard, status;
    // The version of the players' leaderboard is here without the leaderboard's id, which only the
    // longer form has.
    int32_t player_leaderboard_version = 0, group_leaderboard_version = 0, score = 0, place = 0;

    static void Describe(Engine::Fields<GroupEvent>& f) {
        f.Value("player_leaderboard_version", &GroupEvent::player_leaderboard_version);
        f.Value("group_leaderboard", &GroupEvent::group_leaderboard);
        f.Value("group_leaderboard_version", &GroupEvent::group_leaderboard_version);
        f.Value("status", &GroupEvent::status);
        f.Value("score", &GroupEvent::score);
        f.Value("place", &GroupEvent::place);
    }
};

// Stored as an entity apart from the group, and therefore names the group that it belongs to.
struct GroupMetadata {
    std::string group_id;
    int32_t league = 0;
    Engine::OrderedMap<std::string, GroupEvent> events;

    static void Describe(Engine::Fields<GroupMetadata>& f) {
        // `CustomGroupService` searches by "data.group_id", so this name and that path must change
        // together.
        f.Value("group_id", &GroupMetadata::group_id);
        f.Value("league", &GroupMetadata::league);
        f.Value("events", &GroupMetadata::events);
    }
};

// ---- "clanevent/CreateGroupEventEntry"

struct CreateGroupEventEntryRequest {
    // The entry is requested for one group and one event, so both names must be filled.
    std::string group_id, event_name;

    static void Describe(Engine::Fields<CreateGroupEventEntryRequest>& f) {
        f.Value("group_id", &CreateGroupEventEntryRequest::group_id);
        f.Value("event_name", &CreateGroupEventEntryRequest::event_name);
    }
};
struct CreateGroupEventEntryResponse {
    // Has the same form as the entries in `StandardEventMetadata::events`, so it can be stored
    // there without conversion.
    GroupEventData group_event_entry;

    static void Describe(Engine::Fields<CreateGroupEventEntryResponse>& f) {
        f.Value("group_event_entry", &CreateGroupEventEntryResponse::group_event_entry);
    }
};

// ---- "clanevent/PostGroupEventScores_Competitive", "…_Cooperative"; they return the event's leaderboards

struct PostGroupEventScoresRequest {
    // Serves both scripts. The script called decides which of the two responses below has to be
    // used to read the answer.
    std::string group_id, event_name;
    // Has 64 bits, while `GroupEventData::score` has 32: a value above 2147483647 fits here but
    // not there.
    int64_t score = 0;

    static void Describe(Engine::Fields<PostGroupEventScoresRequest>& f) {
        f.Value("group_id", &PostGroupEventScoresRequest::group_id);
        f.Value("event_name", &PostGroupEventScoresRequest::event_name);
        f.Value("score", &PostGroupEventScoresRequest::score);
    }
};
// For the cooperative script, whose answer names no leaderboard of groups.
struct PostGroupEventScoreCooperativeResponse {
    std::string player_leaderboard;

    static void Describe(Engine::Fields<PostGroupEventScoreCooperativeResponse>& f) {
        f.Value("player_leaderboard", &PostGroupEventScoreCooperativeResponse::player_leaderboard);
    }
};
// For the competitive script. It has one more leaderboard than the cooperative response, so the
// two types aren't interchangeable.
struct PostGroupEventScoreCompetitiveResponse {
    std::string group_leaderboard, player_leaderboard;

    static void Describe(Engine::Fields<PostGroupEventScoreCompetitiveResponse>& f) {
        f.Value("group_leaderboard", &PostGroupEventScoreCompetitiveResponse::group_leaderboard);
        f.Value("player_leaderboard", &PostGroupEventScoreCompetitiveResponse::player_leaderboard);
    }
};

// ---- "clanevent/PostGroupFinalScores"

struct PostGroupFinalScoresRequest {
    // Unlike the request for event scores, this one names no event; the group and the score are
    // all that is sent.
    std::string group_id;
    // Starts at 0, so a request whose score was never set looks the same as one with a real score
    // of zero.
    int64_t score = 0;

    static void Describe(Engine::Fields<PostGroupFinalScoresRequest>& f) {
        f.Value("group_id", &PostGroupFinalScoresRequest::group_id);
        f.Value("score", &PostGroupFinalScoresRequest::score);
    }
};

}  // namespace Zadodir
