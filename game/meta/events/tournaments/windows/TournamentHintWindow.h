// Explains the current league tournament.
#pragma once

#include "engine/core/Callback.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class TournamentHintWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::Object> BackgroundHolder;
    Engine::Ref<Engine::Object> HintHolder;

    void Init() override { TryShow({}); }
    bool TryShow(const Engine::Callback<>& onHide);
    void DeInit() override;

    static void Describe(Engine::Fields<TournamentHintWindow>& f);
};

}  // namespace Zadodir
