// Draws pictures of dishes as they look in orders. A picture is kept until it is removed or an upgrade is
// delivered.
//
//     DishSpriteCreator::Instance().GetOrCreateDishSprite("Daybreak", "JuiceAlias").Then(...);
#pragma once

#include <map>

#include "framework/app/SingleBehaviour.h"
#include "game/core/bundles/BundleDownloadManager.h"

namespace Engine {
class Camera;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class CommonOrderItemView;
class FoodController;
struct AliasInfo;

class DishSpriteCreator final : public Tarvik::SingleBehaviour<DishSpriteCreator> {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    static constexpr int PreviewWidth = 243, PreviewHeight = 203;  // in pixels
    static constexpr float CameraSize = 80;
    // The position at which dishes are drawn, out of the scene's sight.
    static constexpr float FarAway = 10000;

    // Resolves with null for an unknown restaurant or dish; fails if the kitchen's bundle can't be loaded.
    Engine::Promise<Sprite> GetOrCreateDishSprite(const std::string& episode, const std::string& aliasName);
    void RemoveDishSprite(const std::string& episode, const std::string& aliasName);

    void Init() override;

private:
    using FoodTemplates = std::vector<Engine::Ref<FoodController>>;

    void ForgetAll() { _dishSprites.clear(); }
    static std::string Key(const std::string& episode, const std::string& aliasName);
    static int GetUpgradeLevel(const std::string& upgradeName);
    Engine::Promise<FoodTemplates> LoadFoodsPrefabs(const std::string& episode, const AliasInfo& alias);
    Sprite ShowAndCreateSprite(const FoodTemplates& foods);
    Sprite CreateSprite();

    std::map<std::string, Sprite> _dishSprites;
    Engine::Ref<CommonOrderItemView> _orderItemView;
    Engine::Ref<Engine::Camera> _camera;
    std::unique_ptr<BundleDownloadManager> _bundleManager;
};

}  // namespace Zadodir
