#include "game/meta/blog/DishSpriteCreator.h"

#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/bundles/BundleConfig.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/food/FoodController.h"
#include "game/kitchen/food/FoodInfo.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/orders/OrderItemView.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;
using Tarvik::Log;

void DishSpriteCreator::Init() {
    _orderItemView = &Owner().Add<CommonOrderItemView>();
    _camera = &Owner().Add<Engine::Camera>();
    _camera->SetEnabled(false);
    _camera->Size = CameraSize;
    _camera->Background = Engine::Color::Clear();
    _bundleManager = std::make_unique<BundleDownloadManager>(Tarvik::IBundlesLoader::Current());
    Owner().SetPosition({FarAway, FarAway, 0});
    Owner().SetActive(false);
    // An upgrade may change how a dish looks.
    Tarvik::EventManager::Subscribe<Upgrade_DeliveryComplete>(this, &DishSpriteCreator::ForgetAll);
}

std::string DishSpriteCreator::Key(const std::string& episode, const std::string& aliasName) {
    return episode + "_" + aliasName;
}

int DishSpriteCreator::GetUpgradeLevel(const std::string& upgradeName) {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    return upgrades ? upgrades->GetCurrentUpgradeLevel(upgradeName) : 0;
}

void DishSpriteCreator::RemoveDishSprite(const std::string& episode, const std::string& aliasName) {
    _dishSprites.erase(Key(episode, aliasName));
}

Promise<DishSpriteCreator::Sprite> DishSpriteCreator::GetOrCreateDishSprite(const std::string& episode,
                                                                            const std::string& aliasName) {
    const std::string key = Key(episode, aliasName);
    if (const auto made = _dishSprites.find(key); made != _dishSprites.end())
        return Promise<Sprite>::Resolved(made->second);

    const auto kitchen = GameState::Instance().Get<KitchenController>().TryGetEpisodeConfig(episode);
    if (!kitchen) {
        Log::TraceErrorFormat(GameLogTag::Behaviour,
                              "DishSpriteCreator.GetOrLoadDishSprite: EpisodeConfig not found for '{0}'",
                              episode);
        return Promise<Sprite>::Resolved(nullptr);
    }
    const auto alias = std::ranges::find(kitchen->Aliases, aliasName, &AliasInfo::Name);
    if (alias == kitchen->Aliases.end()) {
        Log::TraceErrorFormat(GameLogTag::Behaviour,
                              "DishSpriteCreator.GetOrLoadDishSprite: Alias '{0}' not found for '{1}'",
                              aliasName, episode);
        return Promise<Sprite>::Resolved(nullptr);
    }
    Ref<DishSpriteCreator> self = this;
    const auto draw = [self, key](const FoodTemplates& foods) {
        return self ? self->_dishSprites[key] = self->ShowAndCreateSprite(foods) : nullptr;
    };
    const auto complain = [](const std::exception& failure) {
        Log::TraceErrorFormat(GameLogTag::Behaviour, "DishSpriteCreator.GetOrLoadDishSprite: Error: {0}",
                              failure.what());
    };
    return LoadFoodsPrefabs(episode, *alias).Then(draw).Catch(complain);
}

Promise<DishSpriteCreator::FoodTemplates> DishSpriteCreator::LoadFoodsPrefabs(const std::string& episode,
                                                                              const AliasInfo& alias) {
    const std::string bundle = Engine::ToLower(Engine::Format(BundlesHelper::KitchenPrefabsFormat, episode));
    auto foods = std::make_shared<FoodTemplates>(alias.Foods.size());
    std::vector<Promise<>> loads;
    for (size_t i = 0; i < alias.Foods.size(); ++i) {
        const std::string name = "Food_" + alias.Foods[i].Name;
        const auto keep = [=](const Ref<FoodController>& food) {
            if (!food)
                Log::TraceErrorFormat(
                    GameLogTag::Behaviour,
                    "DishSpriteCreator.LoadFoodsPrefabs: FoodController '{0}' not found in bundle '{1}'",
                    name, bundle);
            (*foods)[i] = food;
        };
        const auto complain = [](const std::exception& failure) {
            Log::TraceErrorFormat(GameLogTag::Behaviour, "DishSpriteCreator.LoadFoodsPrefabs: Error: {0}",
                                  failure.what());
        };
        loads.push_back(_bundleManager->LoadAssetFromBundleAsync<FoodController>(bundle, name)
                            .Then(keep)
                            .Catch(complain));
    }
    return Engine::All(loads).Then([foods] { return *foods; });
}

// ---- Drawing -----------------------------------------------------------------------------------------

DishSpriteCreator::Sprite DishSpriteCreator::ShowAndCreateSprite(const FoodTemplates& foods) {
    // The scale at which a dish fits into the picture.
    constexpr float SizeInBubble = 0.72f;
    const Ref<Engine::Object> dish = Engine::Object::Create("Dish", &Owner());
    dish->SetLocalPosition({0, 0, 10});
    CommonOrderItemView::Foods parts;
    Owner().SetActive(true);
    for (const Ref<FoodController>& food : foods) {
        if (!food) continue;
        FoodController& part = CreateInstance(*food, dish);
        part.Owner().SetLocalPosition({});
        part.GetUpgradeLevel = &DishSpriteCreator::GetUpgradeLevel;
        parts.push_back(&part);
    }
    _orderItemView->Show(parts);
    dish->SetLocalScale({SizeInBubble, SizeInBubble, 1});
    Sprite sprite = CreateSprite();
    dish->SetActive(false);
    dish->Destroy();
    return sprite;
}

DishSpriteCreator::Sprite DishSpriteCreator::CreateSprite() {
    Sprite sprite = _camera->Snapshot(PreviewWidth, PreviewHeight);
    Owner().SetActive(false);
    return sprite;
}

}  // namespace Zadodir
