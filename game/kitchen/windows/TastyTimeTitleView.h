// Says in large letters what the tasty time means, and fades away.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Engine {
class CanvasGroup;
}

namespace Zadodir {

class TextWrapper;
struct OnPauseChanged;

class TastyTimeTitleView final : public Engine::Component {
public:
    static constexpr const char* Locale = "UI.Kitchen.AnyDish";

    Engine::Ref<TextWrapper> TitleFirstLine, TitleSecondLine;
    Engine::Ref<Engine::CanvasGroup> FadeGroup;

    void Init();
    void PlayAnimation();
    void SetupAnimationPause(bool pause);

    static void Describe(Engine::Fields<TastyTimeTitleView>& f);
    void Destroyed() override;

private:
    void SplitTitle();

    Engine::Sequence _seq;
};

// Large letters over the kitchen would stay sharp beside a window, as the HUD isn't blurred.
class GoneDuringPause final : public Engine::Component {
public:
    void Started() override;

private:
    void OnPause(const OnPauseChanged& e);
    void OnCleared();
};

}  // namespace Zadodir
