// The figure of a guest, and the pool of all guests of a kitchen.
#pragma once

#include "game/core/basics/GameComponent.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/Pool.h"

namespace Zadodir {

class SceneSkeletonWrapper;

class VisitorView final : public GameComponent {
public:
    // The tint of walking guests, who are behind those at the counter.
    Engine::Color WalkingColor{1, 1, 1, 1};

    Engine::Ref<SceneSkeletonWrapper> Animation() const;

    // Turns the guest to one side. A new emotion such as happy plays once, and then idle follows.
    void ShowEmotion(VisitorEmotionType type, bool lookingRight);
    void Sulk();                        // lasts until the next emotion
    void SetupSortingOrder(int order);  // below 0 for walking guests
    void SetupAnimationPause(bool paused);
    void HideAll();

    static void Describe(Engine::Fields<VisitorView>& f);

    void Created() override;

private:
    void SetupIdleAnimation();

    mutable Engine::Ref<SceneSkeletonWrapper> _animation;
    VisitorEmotionType _currentEmotion = VisitorEmotionType::noEmotion;
    bool _playCallback = false;  // true if idle follows the current emotion
    bool _sulks = false;
};

class VisitorViewPoolItem final : public PoolItemBase<VisitorViewPoolItem> {
public:
    std::string VisitorName;

    Engine::Ref<VisitorView> View() const { return Get<VisitorView>(); }

    static void Describe(Engine::Fields<VisitorViewPoolItem>& f) {
        f.Value("visitor", &VisitorViewPoolItem::VisitorName);
    }
};

class PoolVisitorView final : public Pool<VisitorViewPoolItem> {};

}  // namespace Zadodir
