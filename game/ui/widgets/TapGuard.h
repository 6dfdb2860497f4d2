// Prevents taps by mistake: a button that has just appeared takes no tap that was meant for what was there before. It must
// have been visible for a moment, and a burst of taps, wherever on the screen, must have ended; after two seconds it takes any
// tap. This guards buttons that show a price in gems, and others if it GuardsAnything. A ButtonWrapper adds a TapGuard to its
// object when that becomes active; before that, use GetOrAdd.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class TapGuard final : public Engine::Component {
public:
    static constexpr double TimeToSee = 0.5;  // real seconds

    bool GuardsAnything = false;

    bool LetsThrough() const;
    // The button, even one that isn't guarded, ignores all taps for this many real seconds, as if it appeared now.
    void IgnoreTaps(double seconds = TimeToSee);

    static void Describe(Engine::Fields<TapGuard>&) {}

    void Enabled() override;

private:
    bool CostsGems() const;

    double _shown = 0, _ignoresUntil = 0;
};

}  // namespace Zadodir
