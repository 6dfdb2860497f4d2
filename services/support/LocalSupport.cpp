/*
 * Writes a ticket's fields as "Name: Value" lines and appends them to the file, with a blank line
 * after each ticket.
 */
#include "services/support/LocalSupport.h"

#include "engine/platform/Files.h"

namespace Services {

void LocalSupport::Receive(std::span<const Engine::HttpPair> ticket) {
    std::string text;
    for (const Engine::HttpPair& field : ticket) text += field.Name + ": " + field.Value + "\n";
    Engine::FileSystem& files = Engine::FileSystem::Current();
    files.Append(files.PersistentData() + "/" + File, text + "\n");
}

}  // namespace Services
