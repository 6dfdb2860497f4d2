// The bin that appears when the player throws food away, in levels where that isn't limited.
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
    // The fractions of the two animations between which the lid opens or closes.
    static constexpr Engine::Vec2 OpenAnimBounds{0.0732f, 0.5854f}, CloseAnimBounds{0.0667f, 1};

    // Placed where it is hidden; has the animations "trash_open" and "trash_close".
    Engine::Ref<Engine::Animator> Can;
    Engine::Vec3 ShowDirectionVector;  // from the hidden to the visible position
    Engine::Ref<Engine::Object> FoodTarget;
    Engine::Curve ScaleEase = Engine::Curve::Line();  // the food's size during the flight

    void ShowTrashcan();
    void HideTrashcan();
    // Where the opening animation begins if it interrupts the closing one at this point.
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
    Engine::OwnedSequence _seq;
};

}  // namespace Zadodir
