// Lets nobody pay by mistake: a button that shows a price in gems takes no tap just after it has appeared, because that
// finger was after something else. Each ButtonWrapper brings one, which can guard what costs nothing, too.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class GemGuard final : public Engine::Component {
public:
    static constexpr double TimeToSeeThePrice = 0.5;  // real seconds

    bool GuardsAnything = false;

    bool LetsThrough() const;

    static void Describe(Engine::Fields<GemGuard>&) {}

    void Enabled() override;

private:
    bool CostsGems() const;

    double _shownSince = 0;
};

}  // namespace Zadodir
