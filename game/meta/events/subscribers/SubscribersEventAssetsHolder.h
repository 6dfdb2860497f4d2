// Pictures of the subscribers event: a subscriber for each step, and the gifts.
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/graphics/Sprite.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"

namespace Zadodir {

struct SubsEventRewardViewInfo {
    GiftBoxType Type = GiftBoxType::Small;
    std::shared_ptr<const Engine::Sprite> Sprite;

    static void Describe(Engine::Fields<SubsEventRewardViewInfo>& f);
};

class SubscribersEventAssetsHolder final : public Engine::DataAsset {
public:
    using Picture = std::shared_ptr<const Engine::Sprite>;

    std::vector<Picture> Subscribers;  // in the order of the steps
    std::vector<SubsEventRewardViewInfo> Rewards;

    Picture GetRewardSprite(int32_t stepIndex) const;
    Picture GetSubscriberSprite(int32_t stepIndex) const;  // the last picture for steps beyond `Subscribers`

    static void Describe(Engine::Fields<SubscribersEventAssetsHolder>& f);
};

}  // namespace Zadodir
