// Looks up in `BundleConfig` whether a bundle exists, whether it ships with the game, and which tag it has.
#pragma once

#include "game/core/bundles/BundleConfig.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class BundleController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    bool HasBundle(const std::string& bundleName) const { return _config->Bundles.Contains(bundleName); }
    bool IsBundleInBuild(const std::string& bundleName) const;
    BundleTag GetTag(const std::string& name) const;  // empty if no bundle has this tag
    BundleTag GetTagForBundle(const std::string& bundleName) const;
    std::vector<std::string> GetBundlesForTag(const BundleTag& tag) const;
    std::vector<std::string> GetEmbeddedBundles() const { return GetBundlesForTag({"embedded"}); }

    void Init() override { TryRefreshConfig(); }
    void TryRefreshConfig() override { _config = BundleConfig::GetLatest(); }

private:
    std::shared_ptr<const BundleConfig> _config = std::make_shared<const BundleConfig>();
};

}  // namespace Zadodir
