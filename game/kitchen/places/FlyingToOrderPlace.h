// Flies a copy of served or discarded food to the guest or the bin.
#pragma once

#include "game/core/basics/Pool.h"
#include "game/kitchen/places/PlaceBase.h"

namespace Engine {
class Curve;
}

namespace Zadodir {

class FlyingPlacePoolItem;
class WaiterHandHandler;

class FlyingToOrderPlace final : public PlaceCommonViewBase {
public:
    static constexpr float FlyingDuration = 0.8f;

    Engine::Ref<FlyingPlacePoolItem> PoolItem;
    Engine::Ref<WaiterHandHandler> WaiterHand;

    static bool IsWaiterBoostActive();

    // The dish shrinks on the way, unless `customScaleEase` sets its size.
    void FlyToOrderPlace(const std::vector<FoodModel>& foodsToReceive, Engine::Ref<Engine::Object> finalDst,
                         float initialScale, const Engine::Curve* customScaleEase = nullptr);
    static std::vector<Engine::Vec3> ConstructPath(Engine::Vec3 startPosition, Engine::Vec3 destination);

    static void Describe(Engine::Fields<FlyingToOrderPlace>& f);

protected:
    void OnFoodAdd(const std::vector<FoodModel>&) override {}
    void OnFreePlace(const std::vector<FoodModel>&) override {}

private:
    void Arrived();

    Engine::OwnedSequence _sequence;
};

class FlyingPlacePoolItem final : public PoolItemBase<FlyingPlacePoolItem> {
public:
    Engine::Ref<FlyingToOrderPlace> FlyingPlace() const { return Get<FlyingToOrderPlace>(); }
};

class FlyingOrdersPool final : public Pool<FlyingPlacePoolItem> {
public:
    static constexpr int PreheatCount = 12;

    // Makes copies of the FlyingPlacePoolItem that lies below this object.
    void Init(Engine::Ref<KitchenStarter> kitchenStarter);

    // Flies the foods from one object to another. Without `customScaleEase`, they start at the size of
    // `scaledBy`, or by default of `from`.
    void Fly(const Engine::Component& from, const std::vector<FoodModel>& foods,
             Engine::Ref<Engine::Object> to, const Engine::Object* scaledBy = nullptr,
             const Engine::Curve* customScaleEase = nullptr);

protected:
    void InitPoolItem(FlyingPlacePoolItem& item) override;

private:
    Engine::Ref<KitchenStarter> _ks;
};

}  // namespace Zadodir
