// The HUD's buttons that open the upgrades window and the delivery window.
#pragma once

#include "game/meta/upgrades/UpgradeManager.h"
#include "game/ui/hud/BaseLayoutUI.h"

namespace Zadodir {

class AttentionMark;
class ButtonWrapper;
class ImageWrapper;
class UpgradeDeliveryTimer;
struct Upgrade_DeliveryTick;
struct Upgrade_DeliveryTimerComplete;

// Hidden before the kitchen's level that `UpgradesUnlockInfo` names.
class UpCookButton final : public BaseLayoutElementUI {
public:
    // Draws attention to recommended upgrades.
    Engine::Ref<AttentionMark> Attention;

    void Init() override;
    void UpdateAttention();
    bool IsActiveAttention() const;

    static void Describe(Engine::Fields<UpCookButton>& f);

private:
    void OnClick();

    Engine::Ref<ButtonWrapper> _button;
};

class UpgradeDeliveryUI final : public BaseUI {
public:
    Engine::Ref<UpgradeDeliveryTimer> Timer;
    Engine::Ref<ImageWrapper> UpgradeImage;  // may be absent
    Engine::Ref<Engine::Object> CheckMark;   // shown when the upgrade has arrived
    Engine::Ref<Engine::Image> ProgressFill;
    Engine::Ref<Zadodir::ButtonWrapper> ButtonWrapper;

    void Init() override;
    void Show(bool force) override;  // does nothing without a delivery
    void ForceUpdate();
    // The first of `UpgradeManager::GetDeliverableUpgrades`; null if there is none.
    UpgradeManager::Info GetDeliverableUpgrade() const;
    void UpdateTimer();

    static void Describe(Engine::Fields<UpgradeDeliveryUI>& f);

    void FocusChanged(bool focused) override;

private:
    void OnClick();
    void OnTick(const Upgrade_DeliveryTick& e);
    void OnTimerComplete(const Upgrade_DeliveryTimerComplete& e);

    UpgradeManager::Info _activeDeliverableUpgrade;
};

}  // namespace Zadodir
