#include "game/meta/events/strike/StrikeEventButtons.h"

#include "game/core/state/GameState.h"
#include "game/events/SceneEvents.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/ui/hud/TweenHelper.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

static Engine::Ref<StrikeEventManager> Event() {
    return GameState::TryGetManager<StrikeEventManager>();
}

// ---- StrikeEventRewardButton

void StrikeEventRewardButton::Describe(Engine::Fields<StrikeEventRewardButton>& f) {
    f.Value("RewardButton", &StrikeEventRewardButton::RewardButton).Required();
    f.Value("ParticleSystem", &StrikeEventRewardButton::ParticleSystem);
    f.Value("RewardHint", &StrikeEventRewardButton::RewardHint).Required();
    f.Value("Animator", &StrikeEventRewardButton::Animator).Required();
}

void StrikeEventRewardButton::Created() {
    RewardButton->RemoveAllAndAddListener({this, &StrikeEventRewardButton::OnButtonClick});
    Tarvik::EventManager::Subscribe<Scene_Initialized>(this, &StrikeEventRewardButton::OnSceneOpen);
}
void StrikeEventRewardButton::Destroyed() {
    _seq = TweenHelper::ResetSequence(_seq);
}

void StrikeEventRewardButton::OnSceneOpen() {
    const auto event = Event();
    if (!event) return RewardButton->Owner().SetActive(false);
    RewardHint->Init(event->GetEventRewards());
    const bool waits = event->HasRewardToReceive();
    ShowWaiting(waits);
    if (!waits) return;
    RewardButton->Owner().SetActive(true);
    _seq = TweenHelper::ReplaceSequence(this, _seq).Wait(1.5f).Call({this, &StrikeEventRewardButton::Receive});
}

void StrikeEventRewardButton::ShowWaiting(bool waits) {
    Animator->SetEnabled(waits);
    if (!ParticleSystem) return;
    ParticleSystem->Owner().SetActive(waits);
    if (!waits) return;
    ParticleSystem->Stop();
    ParticleSystem->Play();
}

void StrikeEventRewardButton::Receive() {
    if (Event() && Event()->TryReceiveReward()) RewardButton->Owner().SetActive(false);
}

void StrikeEventRewardButton::OnButtonClick() {
    if (Event() && !Event()->HasRewardToReceive()) RewardHint->Show();
}

// ---- StrikeEventBackButton

void StrikeEventBackButton::Describe(Engine::Fields<StrikeEventBackButton>& f) {
    f.Base<BaseUI>();
    f.Value("Button", &StrikeEventBackButton::Button).Required();
}
void StrikeEventBackButton::Init() {
    BaseUI::Init();
    Button->RemoveAllAndAddListener([] {
        if (Event()) Event()->ReturnFromEventScene();
    });
}

// ---- StrikeEventHintButton

void StrikeEventHintButton::Describe(Engine::Fields<StrikeEventHintButton>& f) {
    f.Base<BaseUI>();
    f.Value("Button", &StrikeEventHintButton::Button).Required();
}
void StrikeEventHintButton::Init() {
    BaseUI::Init();
    Button->RemoveAllAndAddListener([] {
        if (Event()) Event()->ShowHintWindow();
    });
}

}  // namespace Zadodir
