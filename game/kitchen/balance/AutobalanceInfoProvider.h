// The autobalance's numbers for one restaurant and one kind of levels, put together from all configs that set some.
#pragma once

#include "game/core/basics/ObjectMerger.h"
#include "game/kitchen/balance/AutobalanceInfo.h"

namespace Zadodir {

class AutobalanceInfoProvider {
public:
    // A kitchen's number goes before the global one, and that of its prestige levels before both.
    AutobalanceInfoProvider(const AutobalanceInfo* globalInfo, const AutobalanceInfo* localInfo,
                            const AutobalanceInfo* optionalOverrides = nullptr);

    std::optional<AutobalanceInfo> MergedInfo;  // none without a global record

    // Numbers that nobody sets, by their names in the configs.
    std::vector<std::string> UnsetFields() const;
    // The merged record with 0 in their place, so that everybody can count with it.
    const AutobalanceInfo& Usable() const { return _usable; }
    // Whether difficulties can be worked out and kept.
    bool HasDifficulty() const;
    const std::string& DebugInfo() const { return _debugInfo; }

private:
    AutobalanceInfo _usable;
    std::string _debugInfo;
};

}  // namespace Zadodir
