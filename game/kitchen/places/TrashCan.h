// The bin that pops out and swallows what the player throws away, where that doesn't lose the level.
#pragma once

#include "engine/animation/Animator.h"
#include "engine/core/Curve.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

struct Kitchen_TrashFood;

class TrashCan final : public BaseKitchenComponent {
public:
    static constexpr float TrashcanMovementSpeed = 800;
    // Between these shares of the two animations the lid is on its way.
    static constexpr Engine::Vec2 OpenAnimBounds{0.0732f, 0.5854f}, CloseAnimBounds{0.0667f, 1};

    Engine::Ref<Engine::Animator> Can;       // written where it hides; plays "trash_open" and "trash_close"
    Engine::Vec3 ShowDirectionVector;        // from there to where it is seen
    Engine::Ref<Engine::Object> FoodTarget;  // where the food flies to
    Engine::Curve ScaleEase = Engine::Curve::Line();  // the food's size on its way

    void ShowTrashcan();
    void HideTrashcan();
    // Where the lid goes up from while it is going down.
    static float GetOpenAnimNormalizedTime(float closeAnimNormalizedTime);

    static void Describe(Engine::Fields<TrashCan>& f);
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}
    void Step() override;

private:
    void OnFoodTrashed(const Kitchen_TrashFood& e);
    void StartFlyingAnimation(const Engine::Component& foodPlace, const std::vector<FoodModel>& trashedFood);
    Engine::Tween DoMoveTrashcan(Engine::Vec3 targetPosition) const;

    Engine::Vec3 _restPosition;
    Engine::Ref<Zadodir::FlyingOrdersPool> _flyingOrders;
    float _timeBeforeHiding = 0;
    bool _isShown = false;
    KitchenMotion _motion;
    Engine::Sequence _seq;
};

}  // namespace Zadodir
