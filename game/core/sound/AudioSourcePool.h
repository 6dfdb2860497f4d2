// Lends sources to sounds that somebody wants to stop again. Each key has one sound at a time.
#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/tween/Tween.h"
#include "game/core/sound/AudioContentLoader.h"
#include "game/core/sound/SoundKey.h"

namespace Zadodir {

class AudioSourcePool {
public:
    // The home carries the sources.
    explicit AudioSourcePool(Engine::Component& home) : _home(home) {}

    // From now on the key has a source, so that it can be stopped while its clip is still being loaded.
    void Book(const SoundKey& key, const SoundRow& row);
    // Nothing, unless the key still waits for this row.
    void Play(const SoundKey& key, const SoundRow& row, const ClipRef& clip, const Engine::AudioGroup* group,
              bool loop, bool ignorePause);
    void GiveUp(const SoundKey& key, const SoundRow& row);  // the row's clip can't be had
    void Stop(const SoundKey& key);
    void FadeOut(const SoundKey& key, float seconds);  // then stops
    void Pause(const SoundKey& key);
    void UnPause(const SoundKey& key);
    void Clear();  // destroys all sources

    Engine::Ref<Engine::AudioSource> Source(const SoundKey& key) const;  // absent when it has none

private:
    struct Entry {
        Engine::Ref<Engine::AudioSource> Source;
        SoundKey User;
        SoundRow Awaited;  // until it plays
        Engine::Sequence Fade;

        bool IsFree() const { return !(User.Owner && Awaited) && !Source->IsPlaying(); }
    };

    Entry* Find(const SoundKey& key);
    Entry& GetFree();
    void Release(Entry& entry);

    Engine::Component& _home;
    std::vector<Entry> _entries;
};

}  // namespace Zadodir
