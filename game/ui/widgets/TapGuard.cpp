#include "game/ui/widgets/TapGuard.h"

#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "game/ui/widgets/TextFormatHelper.h"

namespace Zadodir {

static constexpr double Pause = 0.4, LongestBurst = 2;  // real seconds

void TapGuard::Enabled() {
    _shown = Engine::Clock::Current().RealTime();
}

void TapGuard::IgnoreTaps(double seconds) {
    _shown = Engine::Clock::Current().RealTime();
    _ignoresUntil = _shown + seconds;
}

bool TapGuard::LetsThrough() const {
    const double now = Engine::Clock::Current().RealTime(), visible = now - _shown;
    if (now < _ignoresUntil) return false;
    if (visible >= LongestBurst || (!GuardsAnything && !CostsGems())) return true;
    return visible >= TimeToSee && Engine::Input::Current().PauseBeforePress() >= Pause;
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
