// The pictures that stand for rewards such as stars, energy, coins and boosters.
#pragma once

#include "game/kitchen/boosters/BoosterAssetsHolder.h"
#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

class RewardAssetsHolder final : public Engine::DataAsset {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    Sprite Star, Energy, NoAds, PrestigeDouble, BlogXp;
    std::shared_ptr<const Zadodir::CurrencyAssetsHolder> CurrencyAssetsHolder;
    std::shared_ptr<const Zadodir::BoosterAssetsHolder> BoosterAssetsHolder;

    static void Describe(Engine::Fields<RewardAssetsHolder>& f) {
        f.Value("star", &RewardAssetsHolder::Star);
        f.Value("energy", &RewardAssetsHolder::Energy);
        f.Value("no_ads", &RewardAssetsHolder::NoAds);
        f.Value("prestige_double", &RewardAssetsHolder::PrestigeDouble);
        f.Value("blog_xp", &RewardAssetsHolder::BlogXp);
        f.Value("currencies", &RewardAssetsHolder::CurrencyAssetsHolder).Required();
        f.Value("boosters", &RewardAssetsHolder::BoosterAssetsHolder).Required();
    }
};

}  // namespace Zadodir
