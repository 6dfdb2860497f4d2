/*
 * Maps the bundle list of the configs to records, field by field, and hands out the newest list
 * that the configs loader has.
 */
#include "game/core/BundleConfig.h"

#include "framework/configs/IConfigsLoader.h"

namespace Zadodir {

void BundleInfo::Describe(Engine::Fields<BundleInfo>& f) {
    f.Element("bundle");
    f.Value("name", &BundleInfo::Name);
    f.Value("tag", &BundleInfo::Tag);
    f.Value("in_build", &BundleInfo::InBuild);
    f.List("scene", &BundleInfo::Scenes);
}

void BundleConfig::Describe(Engine::Fields<BundleConfig>& f) {
    f.Element("root");
    f.Value("bundle", &BundleConfig::Bundles);
}

// Never returns null: without a loader, or if the loader has no such config, the caller gets a
// new, default one.
std::shared_ptr<const BundleConfig> BundleConfig::GetLatest() {
    std::shared_ptr<const BundleConfig> latest;
    if (Tarvik::IConfigsLoader::Exists())
        latest = Tarvik::IConfigsLoader::Current().GetLatest<BundleConfig>();
    return latest ? latest : std::make_shared<const BundleConfig>();
}

}  // namespace Zadodir
