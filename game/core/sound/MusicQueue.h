// Puts a scene's tracks in a random order, in which each is played once before they repeat.
#pragma once

#include <deque>
#include <random>

#include "game/core/scenes/SceneName.h"
#include "game/core/sound/SoundConfig.h"

namespace Zadodir {

class MusicQueue {
public:
    MusicQueue();

    // Queues the scene's tracks. Only the title screen, kitchens and rooms have music; other scenes change
    // nothing.
    void OnSceneLoad(const SceneName& sceneName);

    const std::vector<SoundRow>& TracksList() const { return _tracksList; }
    SoundRow GetNextTrack();  // null when the scene has no music
    void Remove(const SoundRow& track);
    void ComposeQueue();

private:
    static const RestaurantMusicInfo* GetRestMusicTheme(const SceneName& sceneName);

    std::vector<SoundRow> _tracksList;
    std::deque<SoundRow> _tracksQueue;
    // The queue has its own generator, so that the number of tracks doesn't change the game's other random numbers.
    std::minstd_rand _chance;
};

}  // namespace Zadodir
