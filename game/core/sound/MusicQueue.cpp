#include "game/core/sound/MusicQueue.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/sound/SoundController.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

MusicQueue::MusicQueue() : _chance(uint32_t(Engine::Random::Current().Int(1, INT32_MAX))) {}

const RestaurantMusicInfo* MusicQueue::GetRestMusicTheme(const SceneName& sceneName) {
    const auto& music = GameState::Instance().Get<SoundController>().MusicConfig();
    if (!music) return nullptr;
    if (sceneName.Type == SceneType::Start) return music->CommonMusic();
    return music->MusicByRestaurant.Find(sceneName.GetRestaurantName());
}

void MusicQueue::OnSceneLoad(const SceneName& sceneName) {
    const MusicSceneType type = ToMusicSceneType(sceneName.Type);
    if (type == MusicSceneType::NotSupported) return;
    _tracksList.clear();
    _tracksQueue.clear();
    const RestaurantMusicInfo* theme = GetRestMusicTheme(sceneName);
    const auto& sounds = GameState::Instance().Get<SoundController>().SoundConfig();
    if (!theme || !sounds) return;
    auto ids = theme->TracksBySceneType.find(type);
    if (ids == theme->TracksBySceneType.end()) return;
    for (const SoundInfo& row : sounds->Sounds)
        if (std::ranges::count(ids->second, row.Id)) _tracksList.emplace_back(sounds, &row);
    ComposeQueue();
}

void MusicQueue::ComposeQueue() {
    std::vector<SoundRow> round = _tracksList;
    std::ranges::shuffle(round, _chance);
    _tracksQueue.insert(_tracksQueue.end(), round.begin(), round.end());
}

SoundRow MusicQueue::GetNextTrack() {
    if (_tracksQueue.empty()) ComposeQueue();
    if (_tracksQueue.empty()) {
        Tarvik::Log::TraceError(GameLogTag::Audio,
                                "MusicQueue.NextTrack(): attempt to get track from empty queue!");
        return nullptr;
    }
    SoundRow next = _tracksQueue.front();
    _tracksQueue.pop_front();
    return next;
}

void MusicQueue::Remove(const SoundRow& track) {
    auto at = std::ranges::find(_tracksQueue, track);
    if (at != _tracksQueue.end()) _tracksQueue.erase(at);
}

}  // namespace Zadodir
