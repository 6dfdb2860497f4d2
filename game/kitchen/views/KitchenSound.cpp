#include "game/kitchen/views/KitchenSound.h"

#include "engine/core/Text.h"
#include "framework/events/EventManager.h"
#include "game/core/sound/SoundHelper.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/kitchen/places/PlaceBase.h"
#include "game/messages/KitchenEvents.h"

namespace Zadodir {

using Tarvik::EventManager;

// ---- KitchenSound

void KitchenSound::Describe(Engine::Fields<KitchenSound>& f) {
    f.Value("burn", &KitchenSound::BurnSound);
    f.Value("order_item_complete", &KitchenSound::OrderItemCompleteSound);
    f.Value("ready", &KitchenSound::ReadySound);
    f.Value("tips", &KitchenSound::TipsSound);
    f.Value("trash", &KitchenSound::TrashSound);
    f.Value("upgrade", &KitchenSound::UpgradeSound);
    f.Value("progress_changed", &KitchenSound::ProgressChangedSound);
    f.Value("tap_in_vain", &KitchenSound::TapInVainSound);
}

// A group of `SoundConfig` with sounds of cooking.
static const std::string StoveGroup = "Sounds/Stove";

static void Play(const SoundId& sound) {
    if (sound.IsValid()) SoundHelper::PlaySound(sound);
}

void KitchenSound::Started() {
    for (const SoundId& sound : {BurnSound, OrderItemCompleteSound, ReadySound, TipsSound, TrashSound,
                                 UpgradeSound, ProgressChangedSound, TapInVainSound})
        if (sound.IsValid()) SoundHelper::Prepare(sound);
    auto play = [this](SoundId KitchenSound::*sound) {
        return [this, sound](const auto&) { Play(this->*sound); };
    };
    EventManager::Subscribe<OnPauseChanged>(this, &KitchenSound::OnPause);
    EventManager::Subscribe<Kitchen_TrashFood>(this, play(&KitchenSound::TrashSound));
    EventManager::Subscribe<Kitchen_BurnFood>(this, &KitchenSound::OnBurnt);
    EventManager::Subscribe<Kitchen_StartCompleteOrderItem>(this,
                                                            play(&KitchenSound::OrderItemCompleteSound));
    EventManager::Subscribe<Kitchen_UpgradeEffect>(this, &KitchenSound::OnUpgrade);
    EventManager::Subscribe<Kitchen_FoodReady>(this, play(&KitchenSound::ReadySound));
    EventManager::Subscribe<Kitchen_TipsReceived>(this, play(&KitchenSound::TipsSound));
    EventManager::Subscribe<Kitchen_ProgressChanged>(this, play(&KitchenSound::ProgressChangedSound));
    EventManager::Subscribe<Kitchen_TapInVain>(this, play(&KitchenSound::TapInVainSound));
}

void KitchenSound::Destroyed() {
    SoundHelper::StopGroup(StoveGroup);
}

void KitchenSound::OnPause(const OnPauseChanged& e) {
    e.IsPaused ? SoundHelper::PauseGroup(StoveGroup) : SoundHelper::UnPauseGroup(StoveGroup);
}

void KitchenSound::OnBurnt(const Kitchen_BurnFood& e) {
    auto cooking = e.PlaceBase ? e.PlaceBase->Get<BaseCookingPlace>() : nullptr;
    if (!cooking || !cooking->CookingSounds.HaveBurnedSound()) Play(BurnSound);
}

void KitchenSound::OnUpgrade() {
    Play(UpgradeSound);
    EventManager::Unsubscribe<Kitchen_UpgradeEffect>(this, &KitchenSound::OnUpgrade);
}

// ---- ComboSounds

void ComboSounds::Created() {
    for (int step = 1; step <= SoundsCount; ++step)
        SoundHelper::Prepare(_sounds.emplace_back(Engine::Format(SoundNameFormat, step)));
}

void ComboSounds::Started() {
    EventManager::Subscribe<Combo_StepView>(this, &ComboSounds::OnStep);
}

void ComboSounds::OnStep(const Combo_StepView& e) {
    PlaySound(e.Step);
}

void ComboSounds::PlaySound(int stepIndex) const {
    if (stepIndex < 0 || _sounds.empty()) return;
    SoundHelper::PlaySound(_sounds[std::min(stepIndex, SoundsCount - 1)]);
}

}  // namespace Zadodir
