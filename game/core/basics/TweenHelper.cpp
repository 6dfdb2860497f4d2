#include "game/core/basics/TweenHelper.h"

#include "engine/core/Text.h"
#include "engine/object/Scene.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "game/core/basics/RectUtils.h"
#include "game/core/configs/Configs.h"

namespace Zadodir {

using namespace Engine;

Sequence TweenHelper::CreateSequence(Ref<Component> owner) {
    if (!Configs::Current().EnableLogs) return Sequence::New();
    Ref<Scene> scene = Scenes::Current().Active();
    return Sequence::New(
        Format("'{0}' (from '{1}')", owner ? owner->Owner().Name() : "", scene ? scene->Name() : ""));
}

template <class T>
static void End(T& field, Callbacks callbacks) {
    const T ending =
        std::exchange(field, {});  // first, because a callback of `Complete` may fill the field again
    ending.SetAutoKill(false);
    ending.Complete(callbacks);
    ending.Kill();
}

void TweenHelper::ResetSequence(Sequence& field, Callbacks callbacks) {
    End(field, callbacks);
}

void TweenHelper::ResetTween(Tween& field, Callbacks callbacks) {
    End(field, callbacks);
}

Sequence TweenHelper::ReplaceSequence(Ref<Component> owner, Sequence& field, Callbacks callbacks) {
    End(field, callbacks);
    return field = CreateSequence(owner);
}

void TweenHelper::CheckSequences() {
    if (Tweens::Current().AnyPlaying()) Tweens::Current().KillAll();
}

// ---- Common movements

static constexpr float FlightTime = 0.5f;

static Tween Fly(Ref<Object> item, Ref<Object> goal, Ref<Object> past, float seconds) {
    if (!past) return MoveTo(item, goal->Position(), seconds);
    return MoveAlong(item, {past->Position(), goal->Position()}, seconds);
}

void TweenHelper::SendItemTo(const Sequence& seq, Ref<Object> item, Ref<Object> goal, Ref<Object> past,
                             float speedScale) {
    if (!seq.IsAlive() || !item || !goal) return;
    const float start = seq.Duration(), seconds = speedScale * FlightTime;
    seq.Append(Fly(item, goal, past, seconds));
    const Vec3 size = goal->LocalScale();
    seq.Insert(start, ScaleTo(item, Vec2{size.X, size.Y}, seconds).Ease(Ease::OutElastic));
}

void TweenHelper::SendItemToInsert(const Sequence& seq, Ref<Object> item, Ref<Object> goal, Ref<Object> past,
                                   float delay) {
    if (seq.IsAlive() && item && goal) seq.Insert(delay, Fly(item, goal, past, FlightTime));
}

void TweenHelper::DoRewardEffect(Ref<Object> effect, float height) {
    Ref<CanvasGroup> group = effect->Get<CanvasGroup>();
    effect->SetLocalScale({1, 1, 1});
    if (group) group->SetAlpha(1);
    effect->SetActive(true);
    MoveLocalYTo(effect, RectUtils::GetLocalPosition(effect).Y + height, 1);
    Sequence seq = CreateSequence(nullptr).Append(ShakeScale(effect, {0.2f, 0.2f}, 1));
    if (group) seq.Append(FadeTo(group, 0, 1));
    seq.Call({effect.Get(), [effect] { effect->SetActive(false); }});
}

}  // namespace Zadodir
