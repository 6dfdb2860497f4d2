// Tells the advert module, which knows no game, whom to ask and to tell in this one.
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
