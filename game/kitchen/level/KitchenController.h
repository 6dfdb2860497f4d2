// The configs of the kitchens.
#pragma once

#include <string>

#include "engine/core/OrderedMap.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class KitchenController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;
    static constexpr int32_t PlannedLevels = 40;  // of a kitchen whose levels are still to be written

    void Init() override;  // every kitchen that has a scene

    // Of an episode's normal levels; 0 for a kitchen that nobody knows.
    int32_t GetLevelsAmount(const std::string& episodeName) const {
        const int32_t* amount = _levels.Find(episodeName);
        return amount ? *amount : 0;
    }
    bool HasKitchens() const { return !_levels.empty(); }
    void SetLevelsAmount(const std::string& episodeName, int32_t amount) { _levels.Set(episodeName, amount); }

private:
    Engine::OrderedMap<std::string, int32_t> _levels;
};

}  // namespace Zadodir
