#include "game/ui/hud/TweenHelper.h"

#include "engine/core/Text.h"
#include "engine/object/Scene.h"
#include "game/core/Configs.h"

namespace Zadodir {

using namespace Engine;

Sequence TweenHelper::CreateSequence(Ref<Component> owner) {
    if (!Configs::Current().EnableLogs) return Sequence::New();
    Ref<Scene> scene = Scenes::Current().Active();
    return Sequence::New(
        Format("'{0}' (from '{1}')", owner ? owner->Owner().Name() : "", scene ? scene->Name() : ""));
}

Sequence TweenHelper::ResetSequence(const Sequence& seq, bool complete, bool withCallbacks) {
    seq.SetAutoKill(false);
    if (complete) seq.Complete(withCallbacks ? Callbacks::Run : Callbacks::Skip);
    seq.Kill();
    return {};
}

Sequence TweenHelper::ReplaceSequence(Ref<Component> owner, const Sequence& seq, bool complete,
                                      bool withCallbacks) {
    ResetSequence(seq, complete, withCallbacks);
    return CreateSequence(owner);
}

void TweenHelper::CheckSequences() {
    if (Tweens::Current().AnyPlaying()) Tweens::Current().KillAll();
}

}  // namespace Zadodir
