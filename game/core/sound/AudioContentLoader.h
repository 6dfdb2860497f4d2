// Takes clips out of their bundles, one at a time from each bundle. Those who want the same clip at the same time
// share one load.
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
    static constexpr float WaitTimeout = 10;  // seconds of game time, until the bundle is open

    // The host runs the loads and must outlive this.
    explicit AudioContentLoader(Engine::Component& host) : _host(host) {}

    // Always settles while the host is there. A failure is in the log by then.
    Engine::Promise<ClipRef> AsyncLoad(const SoundRow& row);

private:
    Engine::Task LoadClip(SoundRow row, Engine::Promise<ClipRef> result);
    Engine::Task OpenBundle(const SoundRow& row, ClipRef& clip);

    Engine::Component& _host;
    std::unordered_map<SoundRow, Engine::Promise<ClipRef>> _loadingInfos;
    std::set<std::string> _inProgressBundles;
};

}  // namespace Zadodir
