// A small bubble beside what the player has tapped. The next tap anywhere closes it.
#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"
#include "game/core/basics/KitchenTypes.h"

namespace Zadodir {

class TextWrapper;

class HintView : public GameComponent {
public:
    bool NoAutoHide = false;
    bool HideOnPointerUp = false;  // not already when the finger comes down
    Engine::Callback<> OnHidden;   // after each time

    bool IsShown() const { return _isShown; }
    void Init();  // as it was in its file, and hidden
    void Show() override;
    void Hide() override { Hide(false); }
    void Hide(bool force);

    static void Describe(Engine::Fields<HintView>& f);

    void Created() override { Init(); }
    void LateStep() override;
    void Destroyed() override;

private:
    void TellHidden();

    Engine::Sequence _seq;
    Engine::Vec3 _initScale{1, 1, 1};
    bool _init = false, _isShown = false;
};

// Says what a booster does.
class BoosterHintView final : public HintView {
public:
    Engine::Ref<TextWrapper> BoosterDescription;

    void SetupText(BoosterType boosterType);

    static void Describe(Engine::Fields<BoosterHintView>& f);
};

}  // namespace Zadodir
