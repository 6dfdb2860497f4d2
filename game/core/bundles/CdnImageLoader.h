// Downloads pictures from the game's servers, and keeps them until `DeInit`.
#pragma once

#include "engine/core/Referable.h"
#include "engine/graphics/Sprite.h"
#include "engine/time/Promise.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {
class CdnRequest;
class WebResponse;
}  // namespace Tarvik

namespace Zadodir {

struct CdnAssetNotFoundException final : Tarvik::WrapperException {
    explicit CdnAssetNotFoundException(const std::string& url)
        : WrapperException("CdnAssets: Could not get asset from path " + url) {}
};

class CdnImageLoader final : public Engine::Referable {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    CdnImageLoader(Tarvik::CdnRequest& cdnRequest, float spritePpu, bool logException)
        : _cdnRequest(cdnRequest), _spritePpu(spritePpu), _logException(logException) {}

    // Resolves with null if the picture can't be loaded.
    Engine::Promise<Sprite> DownloadSprite(const std::string& relativePath);
    void DeInit();  // frees the pictures, even those that are still shown

private:
    Sprite Read(const std::string& relativePath, const Tarvik::WebResponse& response);

    Tarvik::CdnRequest& _cdnRequest;
    float _spritePpu;
    bool _logException;
    std::map<std::string, Sprite> _loadedIcons;
};

}  // namespace Zadodir
