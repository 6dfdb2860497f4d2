// A view in which the player selects boosters for a level.
#pragma once

#include <vector>

namespace Zadodir {

enum class BoosterType : int32_t;

class IActiveBoosters {
public:
    virtual std::vector<BoosterType> ActiveBoosters() const = 0;

protected:
    ~IActiveBoosters() = default;
};

}  // namespace Zadodir
