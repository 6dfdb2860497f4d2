#include "game/kitchen/places/TrashCan.h"

#include "engine/time/Clock.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/TweenHelper.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/places/FlyingToOrderPlace.h"
#include "game/messages/KitchenEvents.h"

namespace Zadodir {

using Engine::Vec3;

static constexpr std::string_view OpenState = "trash_open", CloseState = "trash_close";

void TrashCan::Describe(Engine::Fields<TrashCan>& f) {
    PARTS(f, Can, FoodTarget);
    f.Value("show", &TrashCan::ShowDirectionVector);
    f.Value("scale_ease", &TrashCan::ScaleEase);
}

void TrashCan::Init(KitchenStarter& starter) {
    if (!Can) return;
    // Everything except the can moves to the position where the can will be visible.
    Owner().SetLocalPosition(Owner().LocalPosition() + ShowDirectionVector);
    Engine::Object& can = Can->Owner();
    can.SetLocalPosition(can.LocalPosition() - ShowDirectionVector);
    _restPosition = can.LocalPosition();
    _flyingOrders = starter.FlyingOrdersPool;
    Can->SetEnabled(false);

    auto level = KitchenLevelManager::Instance();
    if (level && level->IsLevelLimitActive(LevelLimitType::trash)) return;
    Tarvik::EventManager::Subscribe<Kitchen_TrashFood>(this, &TrashCan::OnFoodTrashed);
}

void TrashCan::OnFoodTrashed(const Kitchen_TrashFood& e) {
    if (e.PlaceBase) StartFlyingAnimation(*e.PlaceBase, e.PlaceBase->FoodModels());
    ShowTrashcan();
}

void TrashCan::StartFlyingAnimation(const Engine::Component& foodPlace,
                                    const std::vector<FoodModel>& trashedFood) {
    if (_flyingOrders) _flyingOrders->Fly(foodPlace, trashedFood, FoodTarget, &Owner(), &ScaleEase);
}

void TrashCan::ShowTrashcan() {
    _seq = TweenHelper::CreateSequence(this);
    _isShown = true;
    _timeBeforeHiding = 0.8f;
    Can->SetEnabled(true);
    const bool isMoving = Can->Progress() < 1;
    if (Can->State() == CloseState && isMoving)
        Can->Play(OpenState, GetOpenAnimNormalizedTime(Can->Progress()));
    else if (Can->State() != OpenState)
        Can->Play(OpenState);
    _seq.Append(DoMoveTrashcan(_restPosition + ShowDirectionVector));
    _motion.Hold(_seq);
    _motion.Hold(Can);
}

void TrashCan::HideTrashcan() {
    _seq = TweenHelper::CreateSequence(this);
    _isShown = false;
    Can->SetEnabled(true);
    Can->Play(CloseState);
    _seq.Wait(0.25f).Append(DoMoveTrashcan(_restPosition));
    _motion.Hold(_seq);
}

Engine::Tween TrashCan::DoMoveTrashcan(Vec3 targetPosition) const {
    const float way = std::abs(targetPosition.Y - Can->Owner().LocalPosition().Y);
    return Engine::MoveLocalTo(&Can->Owner(), targetPosition, way / TrashcanMovementSpeed);
}

float TrashCan::GetOpenAnimNormalizedTime(float closeAnimNormalizedTime) {
    const auto [open, shut] = std::pair(CloseAnimBounds.X, CloseAnimBounds.Y);
    if (closeAnimNormalizedTime < open) return 1;
    if (closeAnimNormalizedTime > shut) return 0;
    return Engine::Lerp(OpenAnimBounds.Y, OpenAnimBounds.X, (closeAnimNormalizedTime - open) / (shut - open));
}

void TrashCan::Step() {
    if (_motion.IsPaused() || !_isShown || _timeBeforeHiding <= 0) return;
    _timeBeforeHiding -= Engine::Clock::Current().Delta();
    if (_timeBeforeHiding <= 0) HideTrashcan();
}

}  // namespace Zadodir
