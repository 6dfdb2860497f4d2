/*
 * Fetches pictures by their relative path and turns them into sprites. `DownloadSprite` answers
 * from `_loadedIcons` if it can; otherwise it sends a request, whose answer goes through `Read`,
 * and `Read` puts the new sprite into the map. A failure ends in a null sprite, so callers test
 * the result instead of catching errors.
 */
#include "game/core/bundles/CdnImageLoader.h"

#include "engine/graphics/Texture.h"
#include "framework/cdn/CdnRequest.h"
#include "framework/logger/Log.h"

namespace Zadodir {

using Engine::Promise;
using Tarvik::Log;

static constexpr size_t SmallestPicture = 128;  // bytes; smaller answers hold no picture

Promise<CdnImageLoader::Sprite> CdnImageLoader::DownloadSprite(const std::string& relativePath) {
    if (relativePath.empty()) return Promise<Sprite>::Resolved();
    auto known = _loadedIcons.find(relativePath);
    // A picture can be destroyed while its sprite is still in the map. Such an entry counts as
    // absent, and the new download replaces it.
    if (known != _loadedIcons.end() && !known->second->Picture->IsDestroyed())
        return Promise<Sprite>::Resolved(known->second);

    Promise<Sprite> promise;
    // The answer may arrive after the loader is gone. `self` is then empty, and the promise still
    // resolves, with null.
    Engine::Ref<CdnImageLoader> self = this;
    auto read = [self, relativePath, promise](const Tarvik::WebResponse& response) {
        promise.Resolve(self ? self->Read(relativePath, response) : nullptr);
    };
    auto giveUp = [promise](const std::exception& failure) {
        Log::TraceException(failure, true);
        promise.Resolve();
    };
    _cdnRequest.Get(relativePath, true).Then(read).Catch(giveUp);
    return promise;
}

CdnImageLoader::Sprite CdnImageLoader::Read(const std::string& relativePath,
                                            const Tarvik::WebResponse& response) {
    if (response.IsNotFound() && _logException)
        Log::TraceException(CdnAssetNotFoundException(response.Url()), true);
    // An answer of 127 bytes gives null, one of 128 is decoded. Null isn't put into the map, so
    // the next call for this path asks the server again.
    if (!response.IsSuccess() || response.Data().size() < SmallestPicture) return nullptr;
    auto picture = Engine::Texture::FromPicture(relativePath, Engine::Picture::Decode(response.Data()));
    return _loadedIcons[relativePath] = Engine::Sprite::Whole(picture, {0, 0}, _spritePpu);
}

void CdnImageLoader::DeInit() {
    for (const auto& [path, sprite] : _loadedIcons) sprite->Picture->Destroy();
    _loadedIcons.clear();
}

}  // namespace Zadodir
