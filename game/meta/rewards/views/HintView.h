// A small bubble that a touch anywhere closes, unless `NoAutoHide` is set.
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
    bool HideOnPointerUp = false;  // true: closes at the end of the touch instead of its start
    Engine::Callback<> OnHidden;   // called when the bubble has closed, and by every `Hide(true)`

    bool IsShown() const { return _isShown; }
    void Init();  // gives the bubble its full size; the first call also hides the bubble
    void Show() override;
    void Hide() override { Hide(false); }
    void Hide(bool force);

    static void Describe(Engine::Fields<HintView>& f);

    void Created() override { Init(); }
    void LateStep() override;

private:
    void TellHidden();

    Engine::OwnedSequence _seq;
    Engine::Vec3 _initScale{1, 1, 1};
    bool _init = false, _isShown = false;
};

class BoosterHintView final : public HintView {
public:
    Engine::Ref<TextWrapper> BoosterDescription;

    void SetupText(BoosterType boosterType);

    static void Describe(Engine::Fields<BoosterHintView>& f);
};

}  // namespace Zadodir
