// Where the stand-ins of outside services keep what belongs to all players, apart from what is the device's own. Several
// games may run with one folder: they are then several devices, or several players who meet.
//
// A record is one JSON file, "boards/st_lb_global.json", which is always whole. Whoever changes one holds the Lock from
// reading to writing. An operation changes one, so that a killed game leaves nothing half done; only a score in a
// competition of groups goes on two boards.
#pragma once

#include <string>
#include <vector>

#include "engine/platform/Json.h"

namespace Services {

struct CloudFolder {
    // Until somebody names another, it lies beside the player's folder.
    static void Use(std::string path);
    static std::string Path();

    // An empty object when there is none, or a damaged one, which is put aside.
    static Engine::Json Read(const std::string& kind, const std::string& id);
    static void Write(const std::string& kind, const std::string& id, const Engine::Json& record);
    static void Delete(const std::string& kind, const std::string& id);
    static std::vector<std::string> Ids(const std::string& kind);  // sorted

    // Keeps other games out. It ends with the game that holds it, however that ends.
    class Lock {
    public:
        Lock();  // throws when another game doesn't let go
        ~Lock();
        Lock(const Lock&) = delete;

    private:
        int _file;
    };
};

// What a record must have; throws when it was damaged.
const Engine::Json& Need(const Engine::Json& record, std::string_view part);

}  // namespace Services
