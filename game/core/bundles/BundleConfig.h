// Lists the game's bundles with their tags and scenes, and says which of them ship with the game.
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
    bool Load(Engine::XmlNode root) override;  // also false for an empty list

    // The config loader's list, or the one that ships with the game if there is none.
    static std::shared_ptr<const BundleConfig> GetLatest();
};

struct BundlesHelper {
    static constexpr const char* KitchenPrefabsFormat = "kitchens_{0}_prefabs";
    static constexpr const char* KitchenDishViewsFormat = "kitchens_{0}";
    static constexpr const char* KitchenCommon = "kitchens_common";

    // Whether the bundle is the same for every picture resolution.
    static bool IsCommonBundle(std::string_view bundleName) { return bundleName.starts_with("sound"); }
};

}  // namespace Zadodir
