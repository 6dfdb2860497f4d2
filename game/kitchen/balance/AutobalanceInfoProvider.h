// Merges the configs' autobalance settings for one restaurant and one kind of level.
#pragma once

#include "game/core/basics/ObjectMerger.h"
#include "game/kitchen/balance/AutobalanceInfo.h"

namespace Zadodir {

class AutobalanceInfoProvider {
public:
    // `localInfo`, the kitchen's own, replaces global values, and `optionalOverrides`, for prestige levels, replaces
    // both.
    AutobalanceInfoProvider(const AutobalanceInfo* globalInfo, const AutobalanceInfo* localInfo,
                            const AutobalanceInfo* optionalOverrides = nullptr);

    std::optional<AutobalanceInfo> MergedInfo;  // absent without a global record

    // The config names of the fields without a usable value.
    std::vector<std::string> UnsetFields() const;
    // The merged record, with 0 for the fields that UnsetFields names.
    const AutobalanceInfo& Usable() const { return _usable; }
    // True if BaseDifficultyProcessor can calculate difficulties with these settings.
    bool HasDifficulty() const;
    const std::string& DebugInfo() const { return _debugInfo; }

private:
    AutobalanceInfo _usable;
    std::string _debugInfo;
};

}  // namespace Zadodir
