// The energy in the HUD: how much there is, when the next comes, and for how long it is without end.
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

    void Destroyed() override;

private:
    void OnClick();
    void OnEnergyChanged(const EnergyChanged& e);
    void OnEndlessEnergyChanged(const EndlessEnergy_Changed& e);
    void OnWindow(const Window_Show& e);
    void OnWindowHidden();
    void ShowTimes();
    bool IsEndless() const;  // as it is to be shown

    Engine::Ref<ButtonWrapper> _button;
    Engine::Sequence _sequence;
    // Until what was earned has landed, that before it is shown.
    bool _showPreviousValues = false;
    int32_t _deltaEnergy = 0;
    bool _wasEndlessEnergyActive = false;
    Tarvik::TimeDelta _deltaEndlessEnergy;
};

}  // namespace Zadodir
