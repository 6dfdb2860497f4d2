// Lends audio sources to sounds that can be stopped. Each key has one sound at a time.
#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/tween/Tween.h"
#include "game/core/sound/AudioContentLoader.h"
#include "game/core/sound/SoundKey.h"

namespace Zadodir {

class AudioSourcePool {
public:
    // The pool adds its sources to the object of `home`.
    explicit AudioSourcePool(Engine::Component& home) : _home(home) {}

    // Reserves a source for the key, so that the sound can be stopped while its clip is still being loaded.
    void Book(const SoundKey& key, const SoundRow& row);
    // Plays the clip if the key still waits for this row.
    void Play(const SoundKey& key, const SoundRow& row, const ClipRef& clip, const Engine::AudioGroup* group,
              bool loop, bool ignorePause);
    // Called when the row's clip can't be loaded: frees the source.
    void GiveUp(const SoundKey& key, const SoundRow& row);
    void Stop(const SoundKey& key);
    void FadeOut(const SoundKey& key, float seconds);
    void Pause(const SoundKey& key);
    void UnPause(const SoundKey& key);
    void Clear();

    Engine::Ref<Engine::AudioSource> Source(const SoundKey& key) const;

private:
    struct Entry {
        Engine::Ref<Engine::AudioSource> Source;
        SoundKey User;
        SoundRow Awaited;  // the row whose clip is being loaded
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
