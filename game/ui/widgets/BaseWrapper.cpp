#include "game/ui/widgets/BaseWrapper.h"

#include "game/core/basics/TweenHelper.h"

namespace Zadodir {

void Wrapper::Created() {
    _initialScale = Owner().LocalScale();
}

void Wrapper::Destroyed() {
    ResetSequence();
}

Engine::Sequence Wrapper::CreateSequence() {
    return Sequence = TweenHelper::CreateSequence(this);
}

void Wrapper::ResetSequence() {
    TweenHelper::ResetSequence(Sequence);
}

void Wrapper::Show() {
    Owner().SetActive(true);
}

void Wrapper::Hide() {
    if (!Owner().IsActiveSelf()) return;
    Owner().SetActive(false);
    Owner().SetLocalScale(_initialScale);
}

void Wrapper::Hide(Engine::Ref<Wrapper> wrapper) {
    if (!wrapper) return;
    wrapper->Hide();
    wrapper->Owner().SetLocalScale({1, 1, 1});
}

}  // namespace Zadodir
