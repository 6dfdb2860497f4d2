// What is heard in a kitchen beside its places: what happens to foods, guests and the goal, and the combo's steps.
#pragma once

#include "engine/object/Component.h"
#include "game/core/sound/SoundId.h"

namespace Zadodir {

struct Combo_StepView;
struct Kitchen_BurnFood;
struct OnPauseChanged;

class KitchenSound final : public Engine::Component {
public:
    SoundId BurnSound, OrderItemCompleteSound, ReadySound, TipsSound, TrashSound, UpgradeSound,
        ProgressChangedSound, TapInVainSound;

    static void Describe(Engine::Fields<KitchenSound>& f);
    void Started() override;
    void Destroyed() override;

private:
    void OnPause(const OnPauseChanged& e);
    void OnBurnt(const Kitchen_BurnFood& e);
    void OnUpgrade();  // heard once
};

class ComboSounds final : public Engine::Component {
public:
    static constexpr const char* SoundNameFormat = "Combo_{0}";
    static constexpr int SoundsCount = 5;

    void PlaySound(int stepIndex) const;  // higher steps sound like the last one

    void Created() override;
    void Started() override;

private:
    void OnStep(const Combo_StepView& e);

    std::vector<SoundId> _sounds;
};

}  // namespace Zadodir
