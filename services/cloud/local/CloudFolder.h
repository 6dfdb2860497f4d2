// The folder in which the stand-ins of the cloud and the publisher keep records. Several games can share it.
// A record is a JSON file such as "boards/st_lb_global.json". To change one, hold the Lock from reading to
// writing.
#pragma once

#include <string>
#include <vector>

#include "engine/platform/Json.h"

namespace Services {

struct CloudFolder {
    // Sets the folder. The default lies beside the player's folder.
    static void Use(std::string path);
    static std::string Path();

    // Reads a record; an empty object when there is none. A damaged file is put aside.
    static Engine::Json Read(const std::string& kind, const std::string& id);
    static void Write(const std::string& kind, const std::string& id, const Engine::Json& record);
    static void Delete(const std::string& kind, const std::string& id);
    static std::vector<std::string> Ids(const std::string& kind);

    // Only one game at a time holds the lock. The system releases it even if the game is killed.
    class Lock {
    public:
        Lock();  // throws when another game doesn't release the lock in time
        ~Lock();
        Lock(const Lock&) = delete;

    private:
        int _file;
    };
};

// Returns this part of the record. Throws when it is missing, as in a damaged record.
const Engine::Json& Need(const Engine::Json& record, std::string_view part);

}  // namespace Services
