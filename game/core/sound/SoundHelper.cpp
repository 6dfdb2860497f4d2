#include "game/core/sound/SoundHelper.h"

#include "game/core/sound/SoundManager.h"

namespace Zadodir {

template <class Act>
static void WithManager(const Act& act) {
    if (Engine::Ref<SoundManager> manager = SoundManager::Instance()) act(*manager);
}

void SoundHelper::PlaySound(const SoundId& id) {
    WithManager([&](SoundManager& manager) { manager.Caching(id), manager.Play(id); });
}
void SoundHelper::Prepare(const SoundId& id) {
    WithManager([&](SoundManager& manager) { manager.Caching(id); });
}
void SoundHelper::PlayAtmosphericSound(const SoundId& id) {
    WithManager([&](SoundManager& manager) { manager.PlayAtmosphereSound(id); });
}
void SoundHelper::PauseGroup(const std::string& group) {
    WithManager([&](SoundManager& manager) { manager.GetSoundAudioSource(group)->Pause(); });
}
void SoundHelper::UnPauseGroup(const std::string& group) {
    WithManager([&](SoundManager& manager) { manager.GetSoundAudioSource(group)->Resume(); });
}
void SoundHelper::StopGroup(const std::string& group) {
    WithManager([&](SoundManager& manager) { manager.GetSoundAudioSource(group)->Stop(); });
}

void SoundHelper::ChangeMusicVolume(float volume) {
    WithManager([&](SoundManager& manager) { manager.ChangeMusicVolume(volume); });
}
void SoundHelper::ChangeMusicVolumeTemporary(float volume, float duration) {
    WithManager([&](SoundManager& manager) { manager.ChangeMusicVolumeTemporary(volume, duration); });
}
void SoundHelper::PauseMusic() {
    WithManager([](SoundManager& manager) { manager.PauseMusic(); });
}
void SoundHelper::UnPauseMusic() {
    WithManager([](SoundManager& manager) { manager.UnPauseMusic(); });
}
void SoundHelper::PauseAll() {
    WithManager([](SoundManager& manager) { manager.Pause(); });
}
void SoundHelper::UnPauseAll() {
    WithManager([](SoundManager& manager) { manager.UnPause(); });
}

void SoundHelper::PlayInPool(const SoundId& id, const SoundKey& key, bool loop) {
    WithManager([&](SoundManager& manager) { manager.PlayInPool(id, key, loop, false); });
}
void SoundHelper::StopInPool(const SoundKey& key, float fadeOut) {
    WithManager([&](SoundManager& manager) { manager.StopInPool(key, fadeOut); });
}
void SoundHelper::PauseInPool(const SoundKey& key) {
    WithManager([&](SoundManager& manager) { manager.PauseInPool(key); });
}
void SoundHelper::UnPauseInPool(const SoundKey& key) {
    WithManager([&](SoundManager& manager) { manager.UnPauseInPool(key); });
}

float SoundHelper::GetClipDuration(const SoundId& id) {
    float duration = 0;
    WithManager([&](SoundManager& manager) { duration = manager.GetClipDuration(id); });
    return duration;
}

}  // namespace Zadodir
