#include "game/kitchen/views/RestaurantClosedSign.h"

#include "engine/object/Scene.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/orders/OrderView.h"
#include "game/messages/LevelEvents.h"
#include "game/ui/text/LocaleText.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;

void RestaurantClosedSign::Describe(Engine::Fields<RestaurantClosedSign>& f) {
    f.Value("top_layer", &RestaurantClosedSign::TopSortingLayer);
    f.Value("top_order", &RestaurantClosedSign::TopSortingOrder);
}

void RestaurantClosedSign::Started() {
    Tarvik::EventManager::Subscribe<LevelTypeProgress>(this, &RestaurantClosedSign::OnProgress);
    Tarvik::EventManager::Subscribe<LevelFinished>(this, &RestaurantClosedSign::OnLevelFinished);
    FindItsPlace();
    Owner().SetActive(false);
}

static Ref<OrderView> AnyOrder(const Object& besides) {
    if (!besides.GetScene()) return {};
    for (const auto& root : besides.GetScene()->Roots())
        if (Ref<OrderView> order = root->GetBelow<OrderView>(Engine::Inactive::Include)) return order;
    return {};
}

// Ignores the object's own scale, which is animated.
static float WorldY(const Object& object, float edge) {
    return object.Position().Y + edge * object.ParentScale().Y;
}

void RestaurantClosedSign::FindItsPlace() {
    constexpr float BetweenOrders = -53;
    Ref<OrderView> order = AnyOrder(Owner());
    if (!order) return;
    const Engine::Rect orderRect = order->Owner().LocalRect();
    const float orderTop = WorldY(order->Owner(), orderRect.Y + orderRect.Height);
    if (WorldY(Owner(), Owner().LocalRect().Y) <= orderTop) return;
    const Engine::Vec3 place = Owner().Position();
    Owner().SetPosition({BetweenOrders, place.Y, place.Z});
    if (Ref<Engine::Canvas> canvas = Get<Engine::Canvas>())
        canvas->SetSorting({Engine::SortingLayers::Find(TopSortingLayer), TopSortingOrder});
}

void RestaurantClosedSign::OnProgress(const LevelTypeProgress& e) {
    if (_isClosed == e.RestaurantClosed) return;
    _isClosed = e.RestaurantClosed;
    Owner().SetActive(_isClosed);
    SayWhy();
    ScaleTo(_isClosed ? 1 : 0);
}

// Says that the time is nearly over, or that these are the last guests.
void RestaurantClosedSign::SayWhy() {
    const Ref<KitchenLevelManager> level = KitchenLevelManager::Instance();
    const Ref<LocaleText> words = Owner().GetBelow<LocaleText>();
    if (!_isClosed || !level || !words) return;
    words->SetupId(level->LevelType() == LevelType::Time ? "UI.Kitchen.ClosingSoon"
                                                         : "UI.Kitchen.LastGuests");
}

void RestaurantClosedSign::ScaleTo(float scale) {
    _seq = TweenHelper::CreateSequence(this);
    _seq.Append(Engine::ScaleTo(&Owner(), scale, 0.3f));
    _motion.Hold(_seq);
}

}  // namespace Zadodir
