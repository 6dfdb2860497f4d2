// The calls that led to the present place in the program, for messages about exceptions and crashes.
#pragma once

#include <string>
#include <vector>

namespace Engine {

// The places of the calls under way, the latest first, without this one and the `skip` latest.
std::vector<void*> PresentCalls(int skip = 0);

// The function at such a place as a person would write it. Each place is worked out once. From any thread.
const std::string& NameOfPlace(void* place);

// From now on a crash writes the signal's name and the calls under way to the error output.
void TellCrashes();

}  // namespace Engine
