// An asset of a feature, such as its pictures. `Get` loads the asset if need be, and keeps it until `Forget`. If the
// asset can't be loaded, the log says why, and `Get` resolves with null.
//
//     KeptAsset<EpisodesSpriteSetup> _sprites{"episodes", "EpisodesSpriteSetup", "LoadEpisodesSpriteSetup"};
#pragma once

#include "framework/bundles/SharedAsset.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

template <class T>
class KeptAsset final : public Engine::Referable {
public:
    using Asset = std::shared_ptr<const T>;

    KeptAsset(std::string bundleName, std::string assetName, std::string stepName)
        : _bundle(std::move(bundleName), std::move(assetName)), _stepName(std::move(stepName)) {}

    Engine::Promise<Asset> Get() {
        Engine::Promise<Asset> answer;
        Engine::Ref<KeptAsset> self = this;
        const auto keep = [self, answer](const Asset& asset) {
            if (self) self->_asset = asset;
            answer.Resolve(asset);
        };
        const auto giveUp = [answer, step = _stepName](const std::exception& failure) {
            Tarvik::Log::TraceErrorFormat(GameLogTag::Manager, "{0} failed: {1}", step, failure.what());
            answer.Resolve(nullptr);
        };
        _bundle.Load().Then(keep).Catch(giveUp);
        return answer;
    }
    void Forget() { _asset.reset(); }

private:
    Tarvik::SharedAsset<T> _bundle;
    std::string _stepName;
    Asset _asset;
};

}  // namespace Zadodir
