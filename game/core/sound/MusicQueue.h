// The order in which a scene's tracks are played: all of them once, in any order, and then again.
#pragma once

#include <deque>
#include <random>

#include "game/core/scenes/SceneName.h"
#include "game/core/sound/SoundConfig.h"

namespace Zadodir {

class MusicQueue {
public:
    MusicQueue();

    // Takes the tracks of this scene. One without music of its own changes nothing.
    void OnSceneLoad(const SceneName& sceneName);

    const std::vector<SoundRow>& TracksList() const { return _tracksList; }
    SoundRow GetNextTrack();  // none when the scene has no music
    void Remove(const SoundRow& track);
    void ComposeQueue();

private:
    static const RestaurantMusicInfo* GetRestMusicTheme(const SceneName& sceneName);

    std::vector<SoundRow> _tracksList;
    std::deque<SoundRow> _tracksQueue;
    std::minstd_rand _chance;  // of its own: however many tracks there are, the game goes on alike
};

}  // namespace Zadodir
