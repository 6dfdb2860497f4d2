#include "game/ui/widgets/TapGuard.h"

#include "engine/text/Text.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "game/ui/widgets/TextFormatHelper.h"

namespace Zadodir {

void TapGuard::Enabled() {
    _shownSince = Engine::Clock::Current().RealTime();
}

void TapGuard::IgnoreTaps(double seconds) {
    _ignoresUntil = Engine::Clock::Current().RealTime() + seconds;
}

bool TapGuard::LetsThrough() const {
    const double now = Engine::Clock::Current().RealTime();
    if (now < _ignoresUntil) return false;
    return now - _shownSince >= TimeToSeeThePrice || !(GuardsAnything || CostsGems());
}

bool TapGuard::CostsGems() const {
    const auto showsGem = [](const Engine::Ref<Engine::Image>& image) {
        return image->GetSprite() && image->GetSprite()->Name == "gem";
    };
    const auto namesGem = [](const Engine::Ref<Engine::Text>& text) {
        return text->GetText().find(TextFormatHelper::Hard) != std::string::npos;
    };
    return std::ranges::any_of(Owner().AllBelow<Engine::Image>(), showsGem) ||
           std::ranges::any_of(Owner().AllBelow<Engine::Text>(), namesGem);
}

}  // namespace Zadodir
