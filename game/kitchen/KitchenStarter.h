// Starts a restaurant's kitchen for one level, and what all kitchens share.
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
    // Set in the scene
    Engine::Ref<Engine::Object> GameLevel;        // all that belongs to the level
    Engine::Ref<Engine::Canvas> KitchenUICanvas;  // without effect, though each kitchen has one
    Engine::Ref<Zadodir::KitchenPoolsHolder> KitchenPoolsHolder;

    // There before the parts of the kitchen are set up
    Engine::Ref<Zadodir::FoodPoolsHolder> FoodPoolsHolder;
    Engine::Ref<Zadodir::TimerPoolsHolder> TimerPoolsHolder;
    Engine::Ref<Zadodir::FlyingOrdersPool> FlyingOrdersPool;
    Engine::Ref<Zadodir::VisitorsHolder> VisitorsHolder;  // the guests' seats,
    Engine::Ref<IOrderController> OrderController;        // which take what is served
    std::shared_ptr<const Zadodir::CombinationInfo> CombinationInfo;
    std::shared_ptr<const IDishBuildingInfo> DishBuildingInfo;
    std::shared_ptr<const Engine::Sprite> BackSprite;  // the room as the player left it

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
    Engine::Ref<KitchenStarter> Starter;  // of the kitchen that is open

    void Init() override;

private:
    bool _isInit = false;
};

class BaseKitchenComponent : public BaseGameComponent<KitchenStarter> {
public:
    bool InitFinished = false;  // the whole kitchen is set up
};
class BaseCommonKitchenComponent : public BaseGameComponent<CommonKitchenStarter> {};

}  // namespace Zadodir
