// Lists the bundles that are downloaded before a scene opens.
#pragma once

#include <set>

#include "framework/utils/WrapperException.h"
#include "game/core/scenes/SceneName.h"

namespace Zadodir {

struct LoadException final : Tarvik::WrapperException {
    explicit LoadException(const std::string& reason)
        : WrapperException("Loading scene assets failed: '" + reason + "'.") {}
};

class LoadingBundlesComposer {
public:
    LoadingBundlesComposer(SceneName scene, SceneName loadingScene)
        : _scene(std::move(scene)), _loadingScene(std::move(loadingScene)) {}

    // Leaves out bundles that are on the device already.
    std::set<std::string> ComposeRequiredBundles() const;

    // Whether the device has all that the scene can't do without, if only in older versions.
    bool IsOnDevice() const;

    // The bundle of a special offer's window or icon, such as "summer_specialoffer" for "Summer_Sale_Window".
    static std::string GetSpecialOfferBundle(std::string_view viewName);
    static bool IsSpecialOfferBundle(const std::string& bundle) { return bundle.ends_with(SpecialOfferEnd); }

private:
    static constexpr const char* SpecialOfferEnd = "_specialoffer";

    std::set<std::string> GetBundlesToDownload() const;
    std::vector<SceneName> GetScenes() const;

    SceneName _scene, _loadingScene;
};

}  // namespace Zadodir
