#include "game/kitchen/visitors/VisitorView.h"

#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Ref;

void VisitorView::Created() {
    GameComponent::Created();
    if (Ref<SceneSkeletonWrapper> animation = Animation())
        animation->OnCompleteAnimation.Subscribe(this, &VisitorView::SetupIdleAnimation);
}

Ref<SceneSkeletonWrapper> VisitorView::Animation() const {
    if (!_animation) _animation = Owner().GetBelow<SceneSkeletonWrapper>(Engine::Inactive::Include);
    return _animation;
}

void VisitorView::SetupAnimationPause(bool paused) {
    if (Animation()) Animation()->SetupPause(paused);
}

void VisitorView::HideAll() {
    if (Animation()) Animation()->Hide();
}

void VisitorView::ShowEmotion(VisitorEmotionType type, bool lookingRight) {
    if (!Animation()) return;
    Animation()->Owner().SetLocalScale({lookingRight ? 1.0f : -1.0f, 1, 1});
    if (type == _currentEmotion) return;
    _currentEmotion = type;
    _playCallback = type != VisitorEmotionType::idle && type != VisitorEmotionType::noEmotion;
    if (type != VisitorEmotionType::noEmotion)
        Animation()->SetupAnimation(Engine::EnumName(type), !_playCallback);
}

void VisitorView::SetupIdleAnimation() {
    if (!_playCallback) return;
    _playCallback = false;
    _currentEmotion = VisitorEmotionType::idle;
    Animation()->SetupAnimation(Engine::EnumName(VisitorEmotionType::idle), true);
}

}  // namespace Zadodir
