// The game's bundles: which belong together, which ship with the game, and what scenes are in them.
#pragma once

#include "framework/configs/IConfig.h"
#include "game/core/bundles/BundleTag.h"

namespace Zadodir {

struct BundleInfo {
    std::string Name;
    BundleTag Tag;
    bool InBuild = false;
    std::vector<std::string> Scenes;

    static void Describe(Engine::Fields<BundleInfo>& f);
};

struct BundleConfig final : Tarvik::Config<BundleConfig> {
    Engine::OrderedMap<std::string, BundleInfo> Bundles;

    static void Describe(Engine::Fields<BundleConfig>& f);
    void OnAfterParsing();
    bool Load(Engine::XmlNode root) override;  // declines a list of nothing: there would be no scene to go to

    // That of the configs loader, or else the one that ships with the game.
    static std::shared_ptr<const BundleConfig> GetLatest();
};

// Bundles whose names the code must know.
struct BundlesHelper {
    static constexpr const char* KitchenPrefabsFormat = "kitchens_{0}_prefabs";  // a kitchen's templates
    static constexpr const char* KitchenDishViewsFormat = "kitchens_{0}";
    static constexpr const char* KitchenCommon = "kitchens_common";

    // The same in every quality.
    static bool IsCommonBundle(std::string_view bundleName) { return bundleName.starts_with("sound"); }
};

}  // namespace Zadodir
