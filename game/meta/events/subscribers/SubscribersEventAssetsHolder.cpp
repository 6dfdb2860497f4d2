#include "game/meta/events/subscribers/SubscribersEventAssetsHolder.h"

#include "game/core/state/GameState.h"
#include "game/meta/events/subscribers/SubscribersEventManager.h"

namespace Zadodir {

void SubsEventRewardViewInfo::Describe(Engine::Fields<SubsEventRewardViewInfo>& f) {
    f.Value("type", &SubsEventRewardViewInfo::Type);
    f.Value("sprite", &SubsEventRewardViewInfo::Sprite);
}

void SubscribersEventAssetsHolder::Describe(Engine::Fields<SubscribersEventAssetsHolder>& f) {
    f.List("subscribers", &SubscribersEventAssetsHolder::Subscribers);
    f.List("rewards", &SubscribersEventAssetsHolder::Rewards);
}

SubscribersEventAssetsHolder::Picture SubscribersEventAssetsHolder::GetRewardSprite(int32_t stepIndex) const {
    const auto event = SubscribersEventManager::Instance();
    if (!event) return GetSubscriberSprite(0);
    const auto gift =
        std::ranges::find(Rewards, event->GetRewardTypeFromStep(stepIndex), &SubsEventRewardViewInfo::Type);
    return gift == Rewards.end() ? nullptr : gift->Sprite;
}

SubscribersEventAssetsHolder::Picture SubscribersEventAssetsHolder::GetSubscriberSprite(
    int32_t stepIndex) const {
    if (Subscribers.empty()) return nullptr;
    return Subscribers[std::min(static_cast<size_t>(std::max(stepIndex, 0)), Subscribers.size() - 1)];
}

}  // namespace Zadodir
