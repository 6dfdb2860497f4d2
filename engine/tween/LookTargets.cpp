#include "engine/tween/LookTargets.h"

#include "engine/audio/AudioSource.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

namespace Engine {

static float AlphaOf(const Graphic& graphic) {
    return graphic.GetColor().A;
}

Tween ColorTo(Ref<Graphic> graphic, Color color, float seconds) {
    return TweenTo(graphic, &Graphic::GetColor, &Graphic::SetColor, color, seconds);
}
Tween FadeTo(Ref<Graphic> graphic, float alpha, float seconds) {
    return TweenTo(graphic, &AlphaOf, &Graphic::SetAlpha, alpha, seconds);
}
Tween FadeTo(Ref<CanvasGroup> group, float alpha, float seconds) {
    return TweenTo(group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha, seconds);
}
Tween VolumeTo(Ref<AudioSource> source, float volume, float seconds) {
    return TweenTo(source, &AudioSource::Volume, &AudioSource::SetVolume, volume, seconds);
}

}  // namespace Engine
