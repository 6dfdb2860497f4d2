// Explains a league tournament, and leads back to where the player came from.
#pragma once

#include "engine/core/Callback.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class TournamentHintWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::Object> BackgroundHolder;
    Engine::Ref<Engine::Object> HintHolder;  // in which the explanation stands

    void Init() override { TryShow({}); }
    bool TryShow(const Engine::Callback<>& onHide);  // false where there is no tournament
    void DeInit() override;

    static void Describe(Engine::Fields<TournamentHintWindow>& f);
};

}  // namespace Zadodir
