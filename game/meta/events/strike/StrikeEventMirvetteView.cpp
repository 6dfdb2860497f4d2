#include "game/meta/events/strike/StrikeEventMirvetteView.h"

#include "engine/core/Random.h"
#include "engine/tween/Targets.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;

void StrikeEventMirvetteView::Describe(Engine::Fields<StrikeEventMirvetteView>& f) {
    PARTS(f, SpeechText, SpeechBubble, MirvetteAnim, BigCameraAnim);
    f.List("animations", &StrikeEventMirvetteView::MirvetteAnimStates);
}

void StrikeEventMirvetteView::Created() {
    Tarvik::EventManager::Subscribe<Scene_Initialized>(this, &StrikeEventMirvetteView::SetupView);
}
void StrikeEventMirvetteView::SetupView() {
    const Ref<StrikeEventManager> event = StrikeEventManager::Instance();
    if (!event) return;
    if (event->LastProgress() < event->Progress())
        HappyAnim();
    else if (event->Progress() < event->LastProgress())
        SadAnim();
    else
        SetupNeutral();
}

void StrikeEventMirvetteView::SetupNeutral() {
    SetupAnimation(Neutral);
    SpeechBubble->SetActive(false);
}

void StrikeEventMirvetteView::SetupAnimation(Mood mood) {
    if (static_cast<size_t>(mood) >= MirvetteAnimStates.size()) return;
    for (const Ref<BaseAnimationWrapper>& figure : {MirvetteAnim, BigCameraAnim})
        figure->SetupAnimation(MirvetteAnimStates[mood], true);
}

static std::string OneOf(const char* kind, int variants) {
    return kind + std::to_string(Engine::Random::Current().Int(0, variants));
}

void StrikeEventMirvetteView::HappyAnim() {
    React(Happy, [] {
        return StrikeEventManager::Instance() &&
                       StrikeEventManager::Instance()->Progress() == StrikeEventManager::MaxProgress
                   ? "EventWin"
                   : OneOf("Win", WinTextVariants);
    });
}
void StrikeEventMirvetteView::SadAnim() {
    React(Sad, [] {
        return StrikeEventManager::Instance() && StrikeEventManager::Instance()->LastProgress() > 3
                   ? "AlmostWon"
                   : OneOf("Lose", LoseTextVariants);
    });
}

void StrikeEventMirvetteView::React(Mood mood, const std::function<std::string()>& textId) {
    SetupNeutral();
    SpeechBubble->SetLocalScale({});
    const auto speak = [this, mood, textId] {
        SpeechBubble->SetActive(true);
        SetupAnimation(mood);
        SpeechText->SetupText(LocaleController::Translate("UI.Events.Strike.MirvetteSpeech." + textId()));
        if (StrikeEventManager::Instance()) StrikeEventManager::Instance()->UpdateLastProgress();
    };
    TweenHelper::ReplaceSequence(this, _seq)
        .Wait(1.5f)
        .Call({this, speak})
        .Append(Engine::ScaleTo(SpeechBubble, 1, 0.5f).Ease(Engine::Ease::OutBack));
}

}  // namespace Zadodir
