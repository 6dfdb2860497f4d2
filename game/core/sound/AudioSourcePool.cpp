#include "game/core/sound/AudioSourcePool.h"

#include "engine/object/Object.h"
#include "engine/tween/LookTargets.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/AudioSettings.h"

namespace Zadodir {

using Engine::AudioSource;
using Engine::Ref;

AudioSourcePool::Entry* AudioSourcePool::Find(const SoundKey& key) {
    if (key == SoundKey()) return nullptr;
    for (Entry& entry : _entries)
        if (entry.User == key) return &entry;
    return nullptr;
}

Ref<AudioSource> AudioSourcePool::Source(const SoundKey& key) const {
    const Entry* entry = const_cast<AudioSourcePool*>(this)->Find(key);
    return entry ? entry->Source : nullptr;
}

AudioSourcePool::Entry& AudioSourcePool::GetFree() {
    for (Entry& entry : _entries)
        if (entry.IsFree()) return entry;
    AudioSource& source = _home.Owner().Add<AudioSource>();
    source.SetPlayOnStart(false);
    if (Ref<AudioSettings> settings = _home.Get<AudioSettings>()) source.SetGroup(settings->SoundMixerGroup);
    return _entries.emplace_back(Entry{&source, {}, {}, {}});
}

void AudioSourcePool::Book(const SoundKey& key, const SoundRow& row) {
    Entry* present = Find(key);
    Entry& entry = present ? *present : GetFree();
    entry.Fade.Kill();
    entry.Source->SetVolume(1);
    entry.User = key;
    entry.Awaited = row;
}

void AudioSourcePool::Play(const SoundKey& key, const SoundRow& row, const ClipRef& clip,
                           const Engine::AudioGroup* group, bool loop, bool ignorePause) {
    Entry* entry = Find(key);
    if (!entry || entry->Awaited != row || !key.Owner) return;
    entry->Awaited = nullptr;
    entry->Source->SetClip(clip);
    entry->Source->SetGroup(group);
    entry->Source->SetLoop(loop);
    entry->Source->SetIgnoresListenerPause(ignorePause);
    entry->Source->Play();
}

void AudioSourcePool::Release(Entry& entry) {
    entry.Fade.Kill();
    entry.Source->Stop();
    entry.Source->SetLoop(false);
    entry.User = {};
    entry.Awaited = nullptr;
}

void AudioSourcePool::GiveUp(const SoundKey& key, const SoundRow& row) {
    if (Entry* entry = Find(key); entry && entry->Awaited == row) Release(*entry);
}

void AudioSourcePool::Stop(const SoundKey& key) {
    if (Entry* entry = Find(key)) Release(*entry);
}

void AudioSourcePool::FadeOut(const SoundKey& key, float seconds) {
    Entry* entry = Find(key);
    if (!entry) return;
    auto stop = [this, key] { Stop(key); };
    entry->Fade.Kill();
    entry->Fade = TweenHelper::CreateSequence(&_home)
                      .Append(Engine::VolumeTo(entry->Source, 0, seconds))
                      .Call({&_home, stop});
}

void AudioSourcePool::Pause(const SoundKey& key) {
    if (Entry* entry = Find(key)) entry->Source->Pause();
}
void AudioSourcePool::UnPause(const SoundKey& key) {
    if (Entry* entry = Find(key)) entry->Source->Resume();
}

void AudioSourcePool::Clear() {
    for (Entry& entry : _entries) {
        entry.Fade.Kill();
        entry.Source->Destroy();
    }
    _entries.clear();
}

}  // namespace Zadodir
