#include "game/kitchen/visitors/VisitorView.h"

#include "engine/skeleton/Skeleton.h"
#include "engine/tween/LookTargets.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Ref;

void VisitorView::Describe(Engine::Fields<VisitorView>& f) {
    f.Value("walking_color", &VisitorView::WalkingColor);
}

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
    if (std::exchange(_sulks, false)) {
        Animation()->ClearTracks();
        _currentEmotion = VisitorEmotionType::noEmotion;
    }
    if (type == _currentEmotion) return;
    _currentEmotion = type;
    _playCallback = type != VisitorEmotionType::idle && type != VisitorEmotionType::noEmotion;
    if (type != VisitorEmotionType::noEmotion)
        Animation()->SetupAnimation(Engine::EnumName(type), !_playCallback);
}

void VisitorView::Sulk() {
    if (!Animation()) return;
    _sulks = true;
    Animation()->SetupAnimation("sulk", false, 1);
}

void VisitorView::SetupSortingOrder(int order) {
    if (!Animation()) return;
    Animation()->SetupSortingOrder(order);
    Engine::ColorTo(Animation()->Animation(), order < 0 ? WalkingColor : Engine::Color{1, 1, 1, 1}, 0.3f);
}

void VisitorView::SetupIdleAnimation() {
    if (!_playCallback) return;
    _playCallback = false;
    _currentEmotion = VisitorEmotionType::idle;
    Animation()->SetupAnimation(Engine::EnumName(VisitorEmotionType::idle), true);
}

}  // namespace Zadodir
