// The room's button for the daily rewards, with a mark when there are new ones.
#pragma once

#include "game/ui/hud/BaseLayoutUI.h"

namespace Zadodir {

class DailyRewardUI final : public BaseLayoutElementUI {
public:
    Engine::Ref<Engine::Object> PipImage;

    void Init() override;
    void UpdatePipState();

    static void Describe(Engine::Fields<DailyRewardUI>& f);

private:
    void OnClick();
};

}  // namespace Zadodir
