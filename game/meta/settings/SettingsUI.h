// The room's button for the settings, to which new avatars, frames and guests fly.
#pragma once

#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

struct Window_Hide;

class SettingsUI final : public FlyingRewardTarget {
public:
    Engine::Ref<Engine::Object> NewItemsPip;

    RewardItemType Type() const override { return RewardItemType::Avatar; }

    static void Describe(Engine::Fields<SettingsUI>& f);

    void Created() override;
    void Init() override;

private:
    void UpdatePip();
    void OnWindowHide(const Window_Hide& e);
};

}  // namespace Zadodir
