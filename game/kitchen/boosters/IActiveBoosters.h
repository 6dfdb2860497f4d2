// Where the player picks boosters to take along.
#pragma once

#include <vector>

namespace Zadodir {

enum class BoosterType : int32_t;

class IActiveBoosters {
public:
    virtual std::vector<BoosterType> ActiveBoosters() const = 0;  // those picked so far

protected:
    ~IActiveBoosters() = default;
};

}  // namespace Zadodir
