#include "framework/adsystem/AdUnitState.h"

namespace Tarvik {

TestModeAdUnitState::TestModeAdUnitState(std::string placementName) {
    IsTestUnit = true;
    Placement = std::move(placementName);
    Url = "https://example.com/";
    Version = "TestAdVersion";
    AppTitle = "Game Title";
    AppDescription = "Game Description";
}

}  // namespace Tarvik
