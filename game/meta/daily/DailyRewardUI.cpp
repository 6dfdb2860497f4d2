#include "game/meta/daily/DailyRewardUI.h"

#include "engine/object/Object.h"
#include "framework/events/EventManager.h"
#include "game/core/state/GameState.h"
#include "game/events/EconomyEvents.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

using Engine::Ref;

static Ref<DailyRewardManager> Daily() {
    return GameState::TryGetManager<DailyRewardManager>();
}

void DailyRewardUI::Describe(Engine::Fields<DailyRewardUI>& f) {
    f.Base<BaseUI>();
    f.Value("Attention", &DailyRewardUI::PipImage).Required();
}

void DailyRewardUI::Init() {
    BaseLayoutElementUI::Init();
    UpdatePipState();
    if (Daily() && Owner().IsActiveSelf() != Daily()->IsEnable()) Owner().SetActive(Daily()->IsEnable());
    if (const auto button = Get<ButtonWrapper>())
        button->RemoveAllAndAddListener({this, &DailyRewardUI::OnClick});
    Tarvik::EventManager::Subscribe<DailyRewardClaimed>(this, &DailyRewardUI::UpdatePipState);
}

void DailyRewardUI::UpdatePipState() {
    if (Daily()) PipImage->SetActive(Daily()->CanClaimDailyReward());
}

void DailyRewardUI::OnClick() {
    const std::string days = Daily() ? std::to_string(Daily()->MonthProgress()) : "";
    if (const Ref<VelkManager> publisher = VelkManager::Instance())
        publisher->OnTjCustom("self_button_click", {{"daily_reward_click", days}});
    if (Daily()) Daily()->ShowWindow();
}

}  // namespace Zadodir
