// A number with a format of its own, such as "x{0}", that counts up or down to a new value.
#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Curve.h"
#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"

namespace Zadodir {

class TextWrapper;

class BaseCountView : public GameComponent {
public:
    static constexpr const char* DefaultCountFormat = "{0}";
    static constexpr const char* CrossCountLocaleFormat = "x{0}";
    static constexpr const char* PlusCountFormat = "+{0}";
    // Ids of texts that serve as formats.
    static constexpr const char* MinCountLocaleFormat = "UI.Time.Minutes";
    static constexpr const char* AvatarFormat = "UI.Common.AvatarReward";
    static constexpr const char* AvatarFrameFormat = "UI.Common.FrameReward";
    static constexpr const char* VisitorFormat = "UI.Common.VisitorReward";

    Engine::Ref<TextWrapper> Text;
    std::string CountFormat = DefaultCountFormat;
    int32_t Value = 0;

    virtual void SetupText(int value);

    static void Describe(Engine::Fields<BaseCountView>& f);
};

class AnimatedCounter : public BaseCountView {
public:
    Engine::Curve Ease = Engine::Curve::Line();
    Engine::OwnedSequence Sequence;

    void SetupStartCount(int value);  // shows the value at once
    void SetupEndCount(int value) { _endCount = value; }
    // `callback` is called once, when a count has ended.
    void SetupEndAnimationCallback(Engine::Callback<> callback) { _callback = std::move(callback); }

    void StartAnimation(float duration, float timeScale = 1);
    void ForceCompleteAnimation();
    bool IsPlaying() const { return Sequence.IsPlaying(); }

    static void Describe(Engine::Fields<AnimatedCounter>& f);

private:
    void ShowEnd();

    int _startCount = 0, _endCount = 0;
    Engine::Callback<> _callback;
};

}  // namespace Zadodir
