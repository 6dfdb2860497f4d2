// How the advert module stands, as text for the log.
#pragma once

#include <string>

namespace Tarvik {
struct DebugContainer;
}

namespace Zadodir {

std::string AdSystemReport(const Tarvik::DebugContainer& info, bool withAdUnits);

}  // namespace Zadodir
