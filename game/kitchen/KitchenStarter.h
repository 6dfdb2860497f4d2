// Starts the scene of a restaurant's kitchen for one level, and the scene that all kitchens share.
#pragma once

#include "game/core/scenes/CommonStarter.h"
#include "game/core/scenes/SceneInfo.h"

namespace Engine {
class Canvas;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class CombinationInfo;
class FlyingOrdersPool;
class FoodPoolsHolder;
class IDishBuildingInfo;
class IOrderController;
class KitchenPoolsHolder;
class TimerPoolsHolder;
class VisitorsHolder;

class KitchenStarter final : public CommonStarter<KitchenStarter> {
public:
    // ---- Set in the scene
    Engine::Ref<Engine::Object> GameLevel;  // the object that holds the kitchen's places, machines and seats
    Engine::Ref<Engine::Canvas> KitchenUICanvas;  // unused, though each kitchen sets it
    Engine::Ref<Zadodir::KitchenPoolsHolder> KitchenPoolsHolder;

    // ---- Set before the kitchen's components are initialised
    Engine::Ref<Zadodir::FoodPoolsHolder> FoodPoolsHolder;
    Engine::Ref<Zadodir::TimerPoolsHolder> TimerPoolsHolder;
    Engine::Ref<Zadodir::FlyingOrdersPool> FlyingOrdersPool;
    Engine::Ref<Zadodir::VisitorsHolder> VisitorsHolder;
    Engine::Ref<IOrderController> OrderController;  // gives served food to a guest who has ordered it
    std::shared_ptr<const Zadodir::CombinationInfo> CombinationInfo;
    std::shared_ptr<const IDishBuildingInfo> DishBuildingInfo;
    std::shared_ptr<const Engine::Sprite> BackSprite;  // a Snapshot's picture, seen behind the kitchen

    const std::string& RestaurantName() const { return _sceneInfo.RestaurantName; }

    void Init() override;
    void InitManagers() override;

    static void Describe(Engine::Fields<KitchenStarter>& f);

private:
    void LoadPools();
    void InitFinished();

    bool _isInit = false;
    KitchenSceneInfo _sceneInfo;
};

class CommonKitchenStarter final : public CommonStarter<CommonKitchenStarter> {
public:
    Engine::Ref<KitchenStarter> Starter;

    void Init() override;

private:
    bool _isInit = false;
};

class BaseKitchenComponent : public BaseGameComponent<KitchenStarter> {
public:
    bool InitFinished = false;
};
class BaseCommonKitchenComponent : public BaseGameComponent<CommonKitchenStarter> {};

}  // namespace Zadodir
