#include "game/meta/events/strike/StrikeEventButtons.h"

#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

// ---- StrikeEventRewardButton

void StrikeEventRewardButton::Describe(Engine::Fields<StrikeEventRewardButton>& f) {
    PARTS(f, RewardButton, RewardHint, Animator);
    f.Value("ParticleSystem", &StrikeEventRewardButton::ParticleSystem);
}

void StrikeEventRewardButton::Created() {
    RewardButton->RemoveAllAndAddListener({this, &StrikeEventRewardButton::OnButtonClick});
    Tarvik::EventManager::Subscribe<Scene_Initialized>(this, &StrikeEventRewardButton::OnSceneOpen);
}
void StrikeEventRewardButton::OnSceneOpen() {
    const auto event = StrikeEventManager::Instance();
    if (!event) return RewardButton->Owner().SetActive(false);
    RewardHint->Init(event->GetEventRewards());
    const bool waits = event->HasRewardToReceive();
    ShowWaiting(waits);
    if (!waits) return;
    RewardButton->Owner().SetActive(true);
    TweenHelper::ReplaceSequence(this, _seq).Wait(1.5f).Call({this, &StrikeEventRewardButton::Receive});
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
    if (StrikeEventManager::Instance() && StrikeEventManager::Instance()->TryReceiveReward())
        RewardButton->Owner().SetActive(false);
}

void StrikeEventRewardButton::OnButtonClick() {
    if (StrikeEventManager::Instance() && !StrikeEventManager::Instance()->HasRewardToReceive())
        RewardHint->Show();
}

// ---- StrikeEventBackButton

void StrikeEventBackButton::Describe(Engine::Fields<StrikeEventBackButton>& f) {
    f.Base<BaseUI>();
    PARTS(f, Button);
}
void StrikeEventBackButton::Init() {
    BaseUI::Init();
    Button->RemoveAllAndAddListener([] {
        if (StrikeEventManager::Instance()) StrikeEventManager::Instance()->ReturnFromEventScene();
    });
}

// ---- StrikeEventHintButton

void StrikeEventHintButton::Describe(Engine::Fields<StrikeEventHintButton>& f) {
    f.Base<BaseUI>();
    PARTS(f, Button);
}
void StrikeEventHintButton::Init() {
    BaseUI::Init();
    Button->RemoveAllAndAddListener([] {
        if (StrikeEventManager::Instance()) StrikeEventManager::Instance()->ShowHintWindow();
    });
}

}  // namespace Zadodir
