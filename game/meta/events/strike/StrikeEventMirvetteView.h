// The cook in the strike event's scene, who reacts when the player has gained or lost progress.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class BaseAnimationWrapper;
class TextWrapper;

class StrikeEventMirvetteView final : public Engine::Component {
public:
    static constexpr int WinTextVariants = 7, LoseTextVariants = 5;

    Engine::Ref<TextWrapper> SpeechText;
    Engine::Ref<Engine::Object> SpeechBubble;
    Engine::Ref<BaseAnimationWrapper> MirvetteAnim;
    // Plays the same as `MirvetteAnim`, on the scene's big screen.
    Engine::Ref<BaseAnimationWrapper> BigCameraAnim;
    std::vector<std::string> MirvetteAnimStates;  // for a neutral, a happy and a sad mood

    void SetupView();
    void HappyAnim();
    void SadAnim();
    void SetupNeutral();

    static void Describe(Engine::Fields<StrikeEventMirvetteView>& f);

    void Created() override;

private:
    enum Mood { Neutral, Happy, Sad };
    void SetupAnimation(Mood mood);
    void React(Mood mood, const std::function<std::string()>& textId);

    Engine::OwnedSequence _seq;
};

}  // namespace Zadodir
