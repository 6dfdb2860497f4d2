// The energy in the HUD: the amount, the time until more comes, and the time left of endless energy.
#pragma once

#include "framework/utils/TimeDelta.h"
#include "game/ui/hud/FlyingRewardTarget.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class ButtonWrapper;
class TextWrapper;
struct EndlessEnergy_Changed;
struct EnergyChanged;
struct Window_Show;

class EnergyUI final : public FlyingRewardTarget, public IRewardCounterUi {
public:
    Engine::Ref<TextWrapper> EnergyTmp, EnergyTimer, EndlessEnergyTimer;
    Engine::Ref<Engine::Image> EnergyBar;
    Engine::Ref<Engine::Object> PlusIcon, EndlessIcon;

    RewardItemType Type() const override { return RewardItemType::Energy; }
    bool IsOfType(const RewardItemInfo& info) const override;
    void Init() override;
    void UpdateView();
    void SetInteractable(bool enable) override;
    void SetupCounterAnimation(int changeAmount) override;
    void StartAnimation() override;
    void EndCounterAnimation() override;

    static void Describe(Engine::Fields<EnergyUI>& f);

private:
    void OnClick();
    void OnEnergyChanged(const EnergyChanged& e);
    void OnEndlessEnergyChanged(const EndlessEnergy_Changed& e);
    void OnWindow(const Window_Show& e);
    void OnWindowHidden();
    void ShowTimes();
    bool IsEndless() const;

    Engine::Ref<ButtonWrapper> _button;
    Engine::OwnedSequence _sequence;
    bool _takesTaps = true;  // false while rewards fly here
    // True while new energy is on its way to the counter, which still shows the earlier values.
    bool _showPreviousValues = false;
    int32_t _energy = 0, _deltaEnergy = 0;
    bool _wasEndlessEnergyActive = false;
    Tarvik::TimeDelta _deltaEndlessEnergy;
};

}  // namespace Zadodir
