#include "game/meta/events/strike/StrikeEventPlayButton.h"

#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

using Engine::Ref;

void StrikeEventPlayButton::Describe(Engine::Fields<StrikeEventPlayButton>& f) {
    f.Base<FlyingRewardTarget>();
    PARTS(f, Button);
    f.List("bubbles", &StrikeEventPlayButton::ProgressBubbles);
}

void StrikeEventPlayButton::Init() {
    FlyingRewardTarget::Init();
    Button->RemoveAllAndAddListener([] {
        if (const auto event = StrikeEventManager::Instance()) event->OpenLevelStartWindow();
    });
    const auto event = StrikeEventManager::Instance();
    if (!event || ProgressBubbles.empty()) return;
    if (_defaultTimeScale == 0) _defaultTimeScale = ProgressBubbles.front()->TimeScale();
    const int32_t last = event->LastProgress(), now = event->Progress();
    SetupProgressIndicator(now < last ? last : last < now ? now - 1 : now);
    if (now < last) SetupProgressLostAnimation(last);
    if (last < now) DelaySetupProgress(now);
    Button->Owner().SetActive(event->CanStartLevel());
}

void StrikeEventPlayButton::SetupProgressIndicator(int32_t progress) {
    for (size_t i = 0; i < ProgressBubbles.size(); ++i) {
        BaseAnimationWrapper& bubble = *ProgressBubbles[i];
        bubble.Initialize(false);
        const bool isWon = static_cast<int32_t>(i) < progress;
        if (isWon)
            RewindToEndFrame(bubble);
        else
            bubble.RewindToStartFrame();
        bubble.SetupPause(!isWon);
    }
}

void StrikeEventPlayButton::RewindToEndFrame(BaseAnimationWrapper& animation) {
    animation.RewindToTime(animation.GetMaxTime() - 0.01f);
}

void StrikeEventPlayButton::SetupProgressLostAnimation(int32_t lastProgress) {
    if (lastProgress == 0) return;
    TweenHelper::ReplaceSequence(this, _seq).Wait(0.5f);
    for (int32_t i = std::min(lastProgress, static_cast<int32_t>(ProgressBubbles.size())); i-- > 0;) {
        const Ref<BaseAnimationWrapper> bubble = ProgressBubbles[static_cast<size_t>(i)];
        _seq.Wait(0.3f).Call({this, [bubble, speed = -_defaultTimeScale] {
                                  bubble->SetupPause(false);
                                  bubble->SetupTimeScale(speed);
                              }});
    }
}

void StrikeEventPlayButton::DelaySetupProgress(int32_t progress) {
    const auto last = static_cast<int32_t>(ProgressBubbles.size()) - 1;
    const Ref<BaseAnimationWrapper> bubble =
        ProgressBubbles[static_cast<size_t>(std::clamp(progress - 1, 0, last))];
    TweenHelper::ReplaceSequence(this, _seq).Wait(0.5f).Call({this, [bubble, speed = _defaultTimeScale] {
                                                                  bubble->SetupPause(false);
                                                                  bubble->SetupTimeScale(speed);
                                                              }});
}

}  // namespace Zadodir
