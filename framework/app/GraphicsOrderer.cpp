#include "framework/app/GraphicsOrderer.h"

#include "engine/ui/Canvas.h"
#include "framework/app/CameraUtility.h"

namespace Tarvik {

using Engine::Object;
using Engine::Ref;

void GraphicsOrderer::Describe(Engine::Fields<GraphicsOrderer>& f) {
    f.Value("layer", &GraphicsOrderer::SortingLayer);
    f.Value("start", &GraphicsOrderer::StartIndex);
    f.Value("joins", &GraphicsOrderer::AllowOverride);
    f.Value("skips_inactive", &GraphicsOrderer::IgnoreInactive);
}
void TopDownGraphicsOrderer::Describe(Engine::Fields<TopDownGraphicsOrderer>& f) {
    f.Value("layer", &TopDownGraphicsOrderer::SortingLayer);
}
void GraphicsStaticOrder::Describe(Engine::Fields<GraphicsStaticOrder>& f) {
    f.Value("layer", &GraphicsStaticOrder::SortingLayer);
    f.Value("order", &GraphicsStaticOrder::OrderInLayer);
}

static void Reorder(Object& object, const std::string& layer, int order) {
    Ref<GraphicsStaticOrder> fixed = object.Get<GraphicsStaticOrder>();
    const Engine::Sorting sorting{Engine::SortingLayers::Find(fixed ? fixed->SortingLayer : layer),
                                  fixed ? fixed->OrderInLayer : order};
    for (const Ref<Engine::Drawable>& drawable : object.All<Engine::Drawable>())
        drawable->SetSorting(sorting);
    if (Ref<Engine::Canvas> canvas = object.Get<Engine::Canvas>()) canvas->SetSorting(sorting);
}

int GraphicsOrderer::ReorderSprites(Object& root, int index) {
    if (IgnoreInactive && !root.IsActiveSelf()) return index;
    Reorder(root, SortingLayer, index++);
    Ref<GraphicsOrderer> nested = &root == &Owner() ? nullptr : root.Get<GraphicsOrderer>();
    if (nested) {
        if (nested->AllowOverride) {
            nested->StartIndex = index;
            nested->SortingLayer = SortingLayer;
        }
        const int next = nested->ReorderSprites();
        return nested->AllowOverride ? next : index;
    }
    for (const auto& child : root.Children()) index = ReorderSprites(*child, index);
    return index;
}

void TopDownGraphicsOrderer::ReorderSprites() {
    if (_screenHalfHeight < 0)
        if (Ref<Engine::Camera> camera = CameraUtility::Instance().Camera())
            _screenHalfHeight = Engine::RoundToInt(camera->Size);
    ReorderChild(Owner());
}

void TopDownGraphicsOrderer::ReorderChild(Object& root) {
    const int order = _screenHalfHeight - static_cast<int>(root.Position().Y);
    Reorder(root, SortingLayer, order);
    if (&root != &Owner()) {
        if (Ref<GraphicsOrderer> nested = root.Get<GraphicsOrderer>()) {
            if (nested->AllowOverride) nested->StartIndex = order + 1;
            nested->ReorderSprites();
            return;
        }
        if (Ref<TopDownGraphicsOrderer> nested = root.Get<TopDownGraphicsOrderer>())
            return nested->ReorderSprites();
    }
    for (const auto& child : root.Children()) ReorderChild(*child);
}

}  // namespace Tarvik
