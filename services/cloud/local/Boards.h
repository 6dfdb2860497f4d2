// Reads and changes the cloud's boards, which hold the scores of players or of groups. A board has
// "versions", the newest last, each with "scores" by the id of the player or group.
#pragma once

#include "services/cloud/local/CloudCall.h"

namespace Services {

Engine::Json ReadBoard(const std::string& id, int64_t now);
void WriteBoard(const std::string& id, const Engine::Json& board);
Engine::Json& CurrentScores(Engine::Json& board);

// Gives one player's places on all boards to another one. If both have a place, the higher score stays. Boards
// that have ended count, too: their prizes may still be due.
void MovePlaces(const std::string& from, const std::string& to);

// `key` is the id of a player or a group.
void AddScore(Engine::Json& board, const std::string& key, const CloudCall& call);
// Returns the answer with the entries round that of `key`, or with the last ones when `key` has no entry.
Engine::Json ViewRound(const std::string& id, const std::string& key, const Engine::Json& board,
                       const CloudCall& call);

}  // namespace Services
