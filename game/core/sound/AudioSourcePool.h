// Lends sources to sounds that somebody wants to stop again. Whoever does is the key; each has one sound at a time.
#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/tween/Tween.h"
#include "game/core/sound/AudioContentLoader.h"

namespace Zadodir {

class AudioSourcePool {
public:
    using Key = Engine::Ref<Engine::Referable>;

    // The home carries the sources.
    explicit AudioSourcePool(Engine::Component& home) : _home(home) {}

    // From now on the key has a source, so that it can be stopped while its clip is still being loaded.
    void Book(const Key& key, const SoundRow& row);
    // Nothing, unless the key still waits for this row.
    void Play(const Key& key, const SoundRow& row, const ClipRef& clip, const Engine::AudioGroup* group,
              bool loop, bool ignorePause);
    void GiveUp(const Key& key, const SoundRow& row);  // the row's clip can't be had
    void Stop(const Key& key);
    void FadeOut(const Key& key, float seconds);  // then stops
    void Pause(const Key& key);
    void UnPause(const Key& key);
    void Clear();  // destroys all sources

    Engine::Ref<Engine::AudioSource> Source(const Key& key) const;  // absent when it has none

private:
    struct Entry {
        Engine::Ref<Engine::AudioSource> Source;
        Key User;
        SoundRow Awaited;  // until it plays
        Engine::Sequence Fade;

        bool IsFree() const { return !(User && Awaited) && !Source->IsPlaying(); }
    };

    Entry* Find(const Key& key);
    Entry& GetFree();
    void Release(Entry& entry);

    Engine::Component& _home;
    std::vector<Entry> _entries;
};

}  // namespace Zadodir
