#include "game/kitchen/views/CookingPlaceSounds.h"

#include "game/core/sound/SoundHelper.h"
#include "game/kitchen/places/CookingPlace.h"

namespace Zadodir {

void StageSound::Describe(Engine::Fields<StageSound>& f) {
    f.Value("sound", &StageSound::Sound);
    f.Value("type", &StageSound::Type);
}

void CookingPlaceSounds::Describe(Engine::Fields<CookingPlaceSounds>& f) {
    f.List("stages", &CookingPlaceSounds::Sounds);
}

static const SoundId Bell("Bell");

void CookingPlaceSounds::Init(Engine::Ref<BaseCookingPlace> cookingPlace) {
    for (const StageSound& stage : Sounds)
        if (stage.Sound.IsValid()) SoundHelper::Prepare(stage.Sound);
    SoundHelper::Prepare(Bell);
    _cookingPlace = cookingPlace;
    _subscriptions.When(_cookingPlace->OnStateChanged, this, &CookingPlaceSounds::OnStateChanged);
}

void CookingPlaceSounds::Deinit() {
    _subscriptions.End();
}

const StageSound* CookingPlaceSounds::Find(CookingSoundType type) const {
    auto found = std::find_if(Sounds.begin(), Sounds.end(), [&](auto& each) { return each.Type == type; });
    return found == Sounds.end() ? nullptr : &*found;
}

void CookingPlaceSounds::Play(CookingSoundType type) const {
    const StageSound* stage = Find(type);
    if (stage && stage->Sound.IsValid()) SoundHelper::PlaySound(stage->Sound);
}

void CookingPlaceSounds::OnStateChanged(const FoodPlaceState& e) {
    if (e.State == CookingState::Raw) Play(CookingSoundType::Regular);
    if (e.State == CookingState::Burnt) Play(CookingSoundType::Burned);
    if (e.State != CookingState::Ready) return;
    Engine::Ref<CallbackTimer> timer = e.Place->Timer();
    if (timer && timer->IsActive()) Play(CookingSoundType::Burning);
    SoundHelper::PlaySound(Bell);
}

}  // namespace Zadodir
