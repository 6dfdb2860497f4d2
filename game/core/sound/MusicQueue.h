// Puts a scene's music tracks in a random order.
#pragma once

#include <deque>
#include <random>

#include "game/core/scenes/SceneName.h"
#include "game/core/sound/SoundConfig.h"

namespace Zadodir {

class MusicQueue {
public:
    MusicQueue();

    // Queues the scene's tracks. For scenes other than the title screen, kitchens and rooms, the queue stays
    // as it is.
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
