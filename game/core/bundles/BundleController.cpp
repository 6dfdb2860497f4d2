#include "game/core/bundles/BundleController.h"

#include "game/core/configs/Configs.h"

namespace Zadodir {

bool BundleController::IsBundleInBuild(const std::string& bundleName) const {
    const BundleInfo* bundle = _config->Bundles.Find(bundleName);
    return bundle && bundle->InBuild && Configs::Current().HasEmbeddedBundles;
}

BundleTag BundleController::GetTag(const std::string& name) const {
    return GetBundlesForTag({name}).empty() ? BundleTag() : BundleTag{name};
}

BundleTag BundleController::GetTagForBundle(const std::string& bundleName) const {
    const BundleInfo* bundle = _config->Bundles.Find(bundleName);
    return bundle ? bundle->Tag : BundleTag();
}

std::vector<std::string> BundleController::GetBundlesForTag(const BundleTag& tag) const {
    std::vector<std::string> names;
    for (const auto& [name, bundle] : _config->Bundles)
        if (bundle.Tag == tag) names.push_back(name);
    return names;
}

}  // namespace Zadodir
