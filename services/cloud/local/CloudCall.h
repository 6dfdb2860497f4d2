// How the operations of the cloud's stand-in are written. Each is a function that reads its arguments from
// the CloudCall and returns the answer's "data". The CloudFolder is locked meanwhile. To refuse a request,
// the function throws a CloudRefusal:
//
//     static Json ReadSingleton(const CloudCall& call) {
//         const Json entity = CloudFolder::Read(call.Text("entityType"), call.Player);
//         if (entity.GetMembers().empty()) throw CloudRefusal(CloudReason::EntityMissing, "there is none");
//         return entity;
//     }
#pragma once

#include <map>

#include "services/cloud/Cloud.h"
#include "services/cloud/local/CloudFolder.h"

namespace Services {

struct CloudRefusal : Engine::Error {
    CloudRefusal(int32_t code, const std::string& why, int32_t status = 400)
        : Error(why), Status(status), Code(code) {}
    int32_t Status, Code;
};

struct CloudCall {
    const Engine::Json& Arguments;
    std::string Player;           // the caller's profile id
    int64_t Now;                  // milliseconds since 1970
    const CloudIdentity& Device;  // the identity that the device has kept

    const std::string& Text(std::string_view argument) const { return Arguments.Find(argument)->AsText(); }
    int64_t Number(std::string_view argument) const { return Arguments.Find(argument)->AsInteger(); }
    bool Flag(std::string_view argument, bool fallback = false) const;
    Engine::Json Parsed(std::string_view argument) const;  // a JSON text, which must be an object
};

using CloudHandlers = std::map<std::string_view, Engine::Json (*)(const CloudCall& call)>;

const CloudHandlers& AccountHandlers();
const CloudHandlers& EntityHandlers();
const CloudHandlers& BoardHandlers();
const CloudHandlers& TournamentHandlers();
const CloudHandlers& ScriptHandlers();
const CloudHandlers& FileHandlers();
const CloudHandlers& GroupHandlers();
const CloudHandlers& FriendHandlers();
const CloudHandlers& ChatHandlers();
const CloudHandlers& CheckHandlers();

// Reads the record's value at a path such as "data.min_level". Without such a value the result is nullptr, 0
// or an empty text.
const Engine::Json* ValueAt(const Engine::Json& record, std::string_view path);
int64_t NumberAt(const Engine::Json& record, std::string_view path);
std::string TextAt(const Engine::Json& record, std::string_view path);

// The channel's messages after this number. The first message has the number 1.
std::vector<Engine::Json> ChatMessagesAfter(const std::string& channel, int64_t number);

}  // namespace Services
