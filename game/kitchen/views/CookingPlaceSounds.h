// The sounds of a cooking place: one for each stage, and a bell when the food is ready.
#pragma once

#include <vector>

#include "engine/core/Referable.h"
#include "engine/data/Type.h"
#include "framework/events/Subscriptions.h"
#include "game/core/sound/SoundId.h"

namespace Zadodir {

class BaseCookingPlace;
struct FoodPlaceState;

NAMED_ENUM(CookingSoundType, Regular = 0, Burning = 1, Burned = 2)

struct StageSound {
    SoundId Sound;
    CookingSoundType Type = CookingSoundType::Regular;

    static void Describe(Engine::Fields<StageSound>& f);
};

class CookingPlaceSounds : public Engine::Referable {
public:
    std::vector<StageSound> Sounds;

    void Init(Engine::Ref<BaseCookingPlace> cookingPlace);
    void Deinit();
    bool HaveBurnedSound() const { return Find(CookingSoundType::Burned); }

    static void Describe(Engine::Fields<CookingPlaceSounds>& f);

private:
    const StageSound* Find(CookingSoundType type) const;
    void Play(CookingSoundType type) const;
    void OnStateChanged(const FoodPlaceState& e);

    Engine::Ref<BaseCookingPlace> _cookingPlace;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
