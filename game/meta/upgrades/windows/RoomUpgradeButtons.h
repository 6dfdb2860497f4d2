// The HUD's buttons for the upgrades window, and for the next delivery.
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

// Shown if the restaurant has upgrades.
class UpCookButton final : public BaseLayoutElementUI {
public:
    // Shown while an upgrade is recommended; red if the player can pay for it.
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
    Engine::Ref<ImageWrapper> UpgradeImage;  // the upgrade that is delivered; may be absent
    Engine::Ref<Engine::Object> CheckMark;   // shown when the upgrade has arrived
    Engine::Ref<Engine::Image> ProgressFill;
    Engine::Ref<Zadodir::ButtonWrapper> ButtonWrapper;

    void Init() override;
    void Show(bool force) override;  // shows the button only during a delivery
    void ForceUpdate();
    // The upgrade that is delivered next; null if there is none.
    UpgradeManager::Info GetDeliverableUpgrade() const;
    void UpdateTimer();

    static void Describe(Engine::Fields<UpgradeDeliveryUI>& f);

    void FocusChanged(bool focused) override;
    void Destroyed() override;

private:
    void OnClick();
    void OnTick(const Upgrade_DeliveryTick& e);
    void OnTimerComplete(const Upgrade_DeliveryTimerComplete& e);

    UpgradeManager::Info _activeDeliverableUpgrade;
};

}  // namespace Zadodir
