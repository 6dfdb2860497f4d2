// The call stack, for messages about exceptions and crashes.
#pragma once

#include <string>
#include <vector>

namespace Engine {

// The addresses on the call stack, the latest first, without PresentCalls itself and its `skip` nearest
// callers.
std::vector<void*> PresentCalls(int skip = 0);

// The readable name of the function at an address on the call stack. May be called from any thread.
const std::string& NameOfPlace(void* place);

// From now on a crash writes the signal's name and the call stack to the error output.
void TellCrashes();

}  // namespace Engine
