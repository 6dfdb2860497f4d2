#include "game/meta/daily/DailyRewardUI.h"

#include "engine/object/Object.h"
#include "framework/events/EventManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

using Engine::Ref;

void DailyRewardUI::Describe(Engine::Fields<DailyRewardUI>& f) {
    f.Base<BaseUI>();
    f.Value("Attention", &DailyRewardUI::PipImage).Required();
}

void DailyRewardUI::Init() {
    BaseLayoutElementUI::Init();
    UpdatePipState();
    const Ref<DailyRewardManager> calendar = DailyRewardManager::Instance();
    if (calendar && Owner().IsActiveSelf() != calendar->IsEnable()) Owner().SetActive(calendar->IsEnable());
    if (const auto button = Get<ButtonWrapper>())
        button->RemoveAllAndAddListener({this, &DailyRewardUI::OnClick});
    Tarvik::EventManager::Subscribe<DailyRewardClaimed>(this, &DailyRewardUI::UpdatePipState);
}

void DailyRewardUI::UpdatePipState() {
    if (DailyRewardManager::Instance())
        PipImage->SetActive(DailyRewardManager::Instance()->CanClaimDailyReward());
}

void DailyRewardUI::OnClick() {
    const Ref<DailyRewardManager> calendar = DailyRewardManager::Instance();
    const std::string days = calendar ? std::to_string(calendar->MonthProgress()) : "";
    TellPublisher("self_button_click", {{"daily_reward_click", days}});
    if (calendar) calendar->ShowWindow();
}

}  // namespace Zadodir
