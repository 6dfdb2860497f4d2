// The subscribers event in the HUD, and its pictures.
#pragma once

#include "game/ui/hud/BaseUI.h"
#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

class SubscribersEventAssetsHolder final : public Engine::DataAsset {
public:
    using Sprites = std::vector<std::shared_ptr<const Engine::Sprite>>;

    Sprites Rewards, Subscribers;  // one for each step

    static std::shared_ptr<const Engine::Sprite> OfStep(const Sprites& sprites, int32_t step) {
        const bool isThere = step >= 0 && step < static_cast<int32_t>(sprites.size());
        return isThere ? sprites[static_cast<size_t>(step)] : nullptr;
    }
    std::shared_ptr<const Engine::Sprite> GetRewardSprite(int32_t step) const {
        return OfStep(Rewards, step);
    }

    static void Describe(Engine::Fields<SubscribersEventAssetsHolder>& f) {
        f.List("rewards", &SubscribersEventAssetsHolder::Rewards);
        f.List("subscribers", &SubscribersEventAssetsHolder::Subscribers);
    }
};

class SubscribersEventUI final : public BaseUI {
public:
    Engine::Ref<Engine::Object> RewardIcon;

    void InitIcon() { RewardIcon->SetActive(true); }  // as it is at the present step

    static void Describe(Engine::Fields<SubscribersEventUI>& f) {
        f.Base<BaseUI>();
        f.Value("RewardIcon", &SubscribersEventUI::RewardIcon).Required();
    }
};

}  // namespace Zadodir
