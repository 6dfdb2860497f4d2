// Which bundles must be on the device before a scene can open.
#pragma once

#include <set>

#include "framework/utils/WrapperException.h"
#include "game/core/scenes/SceneName.h"

namespace Zadodir {

// A scene can't open because something in its bundles can't be used.
struct LoadException final : Tarvik::WrapperException {
    explicit LoadException(const std::string& reason)
        : WrapperException("Loading scene assets failed: '" + reason + "'.") {}
};

class LoadingBundlesComposer {
public:
    LoadingBundlesComposer(SceneName scene, SceneName loadingScene)
        : _scene(std::move(scene)), _loadingScene(std::move(loadingScene)) {}

    std::set<std::string> ComposeRequiredBundles() const;  // without those that are on the device

    // The bundle of a special offer's window or icon; empty when the name has no first part.
    static std::string GetSpecialOfferBundle(std::string_view viewName);

private:
    std::set<std::string> GetBundlesToDownload() const;
    std::vector<SceneName> GetScenes() const;

    SceneName _scene, _loadingScene;
};

}  // namespace Zadodir
