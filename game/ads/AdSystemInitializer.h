// Sets the `AdSystem` up for this game: the callbacks by which it gets data and reports events.
#pragma once

#include <memory>

namespace Tarvik {
class IAdSystem;
}

namespace Zadodir {

struct AdSystemInitializer {
    static std::unique_ptr<Tarvik::IAdSystem> InitAdSystem();
};

}  // namespace Zadodir
