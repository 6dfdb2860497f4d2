// Loads clips from their bundles, one at a time from each bundle.
#pragma once

#include <set>
#include <unordered_map>

#include "engine/audio/AudioClip.h"
#include "engine/object/Component.h"
#include "game/core/sound/SoundConfig.h"

namespace Zadodir {

using ClipRef = std::shared_ptr<const Engine::AudioClip>;

class AudioContentLoader {
public:
    // The seconds of game time in which a bundle must be downloaded and opened.
    static constexpr float WaitTimeout = 10;

    // `host` runs the loads.
    explicit AudioContentLoader(Engine::Component& host) : _host(host) {}

    // Never settles if the host is destroyed meanwhile. Failures are logged.
    Engine::Promise<ClipRef> AsyncLoad(const SoundRow& row);

private:
    Engine::Task LoadClip(SoundRow row, Engine::Promise<ClipRef> result);
    Engine::Task OpenBundle(const SoundRow& row, ClipRef& clip);

    Engine::Component& _host;
    std::unordered_map<SoundRow, Engine::Promise<ClipRef>> _loadingInfos;
    std::set<std::string> _inProgressBundles;
};

}  // namespace Zadodir
