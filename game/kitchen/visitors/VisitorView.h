// A visitor as he is seen, and the pool of those who may come.
#pragma once

#include "game/core/basics/GameComponent.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/Pool.h"

namespace Zadodir {

class SceneSkeletonWrapper;

class VisitorView final : public GameComponent {
public:
    Engine::Color WalkingColor{1, 1, 1, 1};  // paler, since he walks behind those at the counter

    Engine::Ref<SceneSkeletonWrapper> Animation() const;

    // Turned to one side; the same emotion again doesn't begin anew. All but idle end there by themselves.
    void ShowEmotion(VisitorEmotionType type, bool lookingRight);
    void Sulk();                        // until the next emotion, whatever else he does
    void SetupSortingOrder(int order);  // below 0 for who walks
    void SetupAnimationPause(bool paused);
    void HideAll();

    static void Describe(Engine::Fields<VisitorView>& f);

    void Created() override;

private:
    void SetupIdleAnimation();

    mutable Engine::Ref<SceneSkeletonWrapper> _animation;
    VisitorEmotionType _currentEmotion = VisitorEmotionType::noEmotion;
    bool _playCallback = false;  // an emotion plays that ends in idle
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
