// Plays sounds for the kitchen's events, and for the steps of a combo.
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
    void OnUpgrade();  // plays UpgradeSound for the first Kitchen_UpgradeEffect only
};

class ComboSounds final : public Engine::Component {
public:
    static constexpr const char* SoundNameFormat = "Combo_{0}";
    static constexpr int SoundsCount = 5;

    void PlaySound(int stepIndex) const;  // steps from SoundsCount on use the last sound

    void Created() override;
    void Started() override;

private:
    void OnStep(const Combo_StepView& e);

    std::vector<SoundId> _sounds;
};

}  // namespace Zadodir
