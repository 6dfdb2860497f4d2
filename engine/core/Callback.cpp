/*
 * Writes the message of a listener's exception to the console as an error.
 */
#include "engine/core/Callback.h"

#include "engine/platform/Console.h"

namespace Engine {

void LogListenerFailure(const std::exception& failure) {
    Console::Error(std::string("A listener failed: ") + failure.what());
}

}  // namespace Engine
