#include "game/core/basics/RectUtils.h"

namespace Zadodir {

using namespace Engine;

Vec3 RectUtils::GetLocalPosition(Ref<Object> object) {
    if (!object) return {};
    if (!object->IsRect()) return object->LocalPosition();
    Ref<Object> parent = object->Parent();
    Vec3 place = parent ? parent->PointFromWorld(object->Position()) : object->Position();
    return {place.X, place.Y};
}

void RectUtils::UpdateLocalPosition(Ref<Object> object, Vec2 position, bool useWorldDelta) {
    if (!object) return;
    if (!object->IsRect()) return object->SetLocalPosition(Vec3(position));
    Ref<Object> parent = object->Parent();
    if (!parent) return object->SetPosition(Vec3(position));
    if (useWorldDelta) position = object->AnchoredPosition() + position - GetLocalPosition(object).XY();
    object->SetAnchoredPosition(position);
}

void RectUtils::AddToLocalPosition(Ref<Object> object, Vec2 delta) {
    UpdateLocalPosition(object, GetLocalPosition(object).XY() + delta, true);
}

}  // namespace Zadodir
