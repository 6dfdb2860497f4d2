#include "game/ui/widgets/TapGuard.h"

#include "engine/text/Text.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "game/ui/widgets/TextFormatHelper.h"

namespace Zadodir {

void TapGuard::Enabled() {
    _shownSince = _guardedSince = Engine::Clock::Current().RealTime();
    _lastIgnored = -1;
}

void TapGuard::IgnoreTaps(double seconds) {
    _guardedSince = Engine::Clock::Current().RealTime();
    _ignoresUntil = _guardedSince + seconds;
}

bool TapGuard::LetsThrough() {
    const double now = Engine::Clock::Current().RealTime();
    const bool isGuarded = GuardsAnything || CostsGems();
    const bool isHidden = isGuarded && now - _shownSince < TimeToSeeThePrice;
    const bool isBurst = isGuarded && _lastIgnored >= _guardedSince && now - _lastIgnored < Pause &&
                         now - _guardedSince < LongestBurst;
    if (now >= _ignoresUntil && !isHidden && !isBurst) return true;
    _lastIgnored = now;
    return false;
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
