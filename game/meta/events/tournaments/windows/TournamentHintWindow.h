// Explains a league tournament. `onHide` returns to the window before.
#pragma once

#include "engine/core/Callback.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class TournamentHintWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::Object> BackgroundHolder;
    Engine::Ref<Engine::Object> HintHolder;  // the parent of the explanation

    void Init() override { TryShow({}); }
    bool TryShow(const Engine::Callback<>& onHide);  // false if there is no tournament
    void DeInit() override;

    static void Describe(Engine::Fields<TournamentHintWindow>& f);
};

}  // namespace Zadodir
