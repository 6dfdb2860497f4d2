// Describes the state of the advert module for the log.
#pragma once

#include <string>

namespace Tarvik {
struct DebugContainer;
}

namespace Zadodir {

std::string AdSystemReport(const Tarvik::DebugContainer& info, bool withAdUnits);

}  // namespace Zadodir
