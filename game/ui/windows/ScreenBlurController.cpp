/*
 * Animates the blur strength, tint and added colour of the camera on its own object when
 * Window_ShowBlur arrives, which Started subscribes to. The getters and setters go straight to the
 * camera, so the tweens work on the live values and just the running sequence is kept here.
 * OnShowBlur replaces that sequence, so a new request takes over from wherever the picture stands.
 */
#include "game/ui/windows/ScreenBlurController.h"

#include "engine/graphics/Camera.h"
#include "engine/tween/TweenNode.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/messages/WindowEvents.h"

namespace Zadodir {

using Engine::Camera;
using Engine::Color;
using Self = ScreenBlurController;

void Self::Describe(Engine::Fields<Self>& f) {
    f.Value("additive_color", &Self::AdditiveColor);
    f.Value("tint", &Self::Tint);
}

void Self::Started() {
    Get<Camera>()->BlurStrength = 0;
    // Later changes touch only the alpha of this colour, so its other channels stay as
    // AdditiveColor had them here.
    Get<Camera>()->BlurAdded = AdditiveColor.WithAlpha(0);
    Tarvik::EventManager::Subscribe<Window_ShowBlur>(this, &Self::OnShowBlur);
}

float Self::Strength() const {
    return Get<Camera>()->BlurStrength;
}
void Self::SetStrength(float strength) {
    Get<Camera>()->BlurStrength = strength;
}
Color Self::PictureTint() const {
    return Get<Camera>()->BlurTint;
}
void Self::SetPictureTint(Color tint) {
    Get<Camera>()->BlurTint = tint;
}
float Self::AddedAlpha() const {
    return Get<Camera>()->BlurAdded.A;
}
void Self::SetAddedAlpha(float alpha) {
    Get<Camera>()->BlurAdded = Get<Camera>()->BlurAdded.WithAlpha(alpha);
}

void Self::OnShowBlur(const Window_ShowBlur& e) {
    // ReplaceSequence jumps to the end of the old animation. The new one begins at the present values
    // instead.
    const float strength = Strength(), added = AddedAlpha();
    const Color tint = PictureTint();
    TweenHelper::ReplaceSequence(this, _seq);
    SetStrength(strength);
    // Without colour correction, tint and alpha aren't animated below and keep the end values of
    // the old sequence.
    if (e.ApplyColorCorrection) {
        SetPictureTint(tint);
        SetAddedAlpha(added);
    }
    Engine::Ref<Self> self = this;
    // Waits for a moment, as the window background does: another window may follow.
    if (!e.Enable && !e.Force) _seq.Wait(0.15f);
    auto blur = TweenTo(self, &Self::Strength, &Self::SetStrength, e.Enable, e.Force ? 0.1f : 0.5f);
    _seq.Append(blur);
    if (e.ApplyColorCorrection) {
        _seq.Join(TweenTo(self, &Self::PictureTint, &Self::SetPictureTint, e.Enable ? Tint : Color(),
                          e.Force ? 0.09f : 0.48f));
        _seq.Join(TweenTo(self, &Self::AddedAlpha, &Self::SetAddedAlpha, e.Enable ? AdditiveColor.A : 0,
                          e.Force ? 0.08f : 0.4f));
    }
    // The camera starts to blur before a fade in but stops only after a fade out, which couldn't
    // be seen otherwise. A forced request switches it at once.
    if (e.Force || e.Enable) Get<Camera>()->Blurs = e.Enable;
    if (e.Force)
        TweenHelper::ResetSequence(_seq);
    else if (!e.Enable)
        _seq.Call({this, [this] { Get<Camera>()->Blurs = false; }});
}

}  // namespace Zadodir
