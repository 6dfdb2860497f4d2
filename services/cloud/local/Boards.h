// Boards of players or of groups. A board is made when somebody first looks at it or posts to it, and adds up the posted
// scores unless it was made otherwise. A record holds its "versions", the newest last, each with "scores" by player.
#pragma once

#include "services/cloud/local/CloudCall.h"

namespace Services {

Engine::Json ReadBoard(const std::string& id, int64_t now);
void WriteBoard(const std::string& id, const Engine::Json& board);
Engine::Json& CurrentScores(Engine::Json& board);

// `key` is a player or a group.
void AddScore(Engine::Json& board, const std::string& key, const CloudCall& call);
// The entries round `key`. A key without an entry counts as the last one.
Engine::Json ViewRound(const std::string& id, const std::string& key, const Engine::Json& board,
                       const CloudCall& call);

}  // namespace Services
