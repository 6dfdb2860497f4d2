// A large title that explains the TastyTime booster for a moment.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Engine {
class CanvasGroup;
}

namespace Zadodir {

class TextWrapper;

class TastyTimeTitleView final : public Engine::Component {
public:
    static constexpr const char* Locale = "UI.Kitchen.AnyDish";

    Engine::Ref<TextWrapper> TitleFirstLine, TitleSecondLine;
    Engine::Ref<Engine::CanvasGroup> FadeGroup;

    void Init();
    void PlayAnimation();
    void SetupAnimationPause(bool pause);

    static void Describe(Engine::Fields<TastyTimeTitleView>& f);

private:
    void SplitTitle();

    Engine::OwnedSequence _seq;
};

}  // namespace Zadodir
