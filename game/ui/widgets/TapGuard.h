// Prevents taps by mistake: a button that shows a price in gems ignores taps just after it has appeared, as
// they may have been meant for what was there before. It also waits for the end of a burst of taps, for two seconds at
// most. Each ButtonWrapper has a TapGuard; with GuardsAnything, it does the same for a button that is free or costs
// money.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class TapGuard final : public Engine::Component {
public:
    static constexpr double TimeToSeeThePrice = 0.5;  // real seconds

    bool GuardsAnything = false;

    bool LetsThrough();
    // The button, even a free one, ignores all taps for this many real seconds from now on.
    void IgnoreTaps(double seconds = TimeToSeeThePrice);

    static void Describe(Engine::Fields<TapGuard>&) {}

    void Enabled() override;

private:
    static constexpr double Pause = 0.4, LongestBurst = 2;

    bool CostsGems() const;

    double _shownSince = 0, _ignoresUntil = 0, _guardedSince = 0, _lastIgnored = -1;
};

}  // namespace Zadodir
