// The way to the upgrades in a room's HUD, and beside it the one that arrives next.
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

// There when the restaurant has upgrades.
class UpCookButton final : public BaseLayoutElementUI {
public:
    Engine::Ref<AttentionMark> Attention;  // while one is recommended; it calls when there are coins for it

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
    Engine::Ref<ImageWrapper> UpgradeImage;  // what comes; may be absent
    Engine::Ref<Engine::Object> CheckMark;   // it is here
    Engine::Ref<Engine::Image> ProgressFill;
    Engine::Ref<Zadodir::ButtonWrapper> ButtonWrapper;

    void Init() override;
    void Show(bool force) override;  // only while something is on its way
    void ForceUpdate();
    UpgradeManager::Info GetDeliverableUpgrade() const;  // the nearest; none when there is none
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
