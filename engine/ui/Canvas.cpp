#include "engine/ui/Canvas.h"

#include "engine/ui/Graphic.h"

namespace Engine {

void Canvas::Describe(Fields<Canvas>& f) {
    f.Value("overrides_sorting", &Canvas::_overridesSorting);
    f.Value("sorting", &Canvas::_sorting);
}

Ref<Canvas> Canvas::Above(const Object& object) {
    for (const Object* at = &object; at; at = at->Parent().Get())
        if (Ref<Canvas> canvas = at->Get<Canvas>(); canvas && canvas->IsEnabled()) return canvas;
    return {};
}

Sorting Canvas::GetSorting() const {
    if (!_overridesSorting && Owner().Parent())
        if (Ref<Canvas> outer = Above(*Owner().Parent())) return outer->GetSorting();
    return _sorting;
}

void Canvas::SetSorting(Sorting sorting) {
    if (_sorting == sorting) return;
    _sorting = sorting;
    Graphic::MarkAllBelow(Owner());
}

void Canvas::SetOverridesSorting(bool overrides) {
    if (_overridesSorting == overrides) return;
    _overridesSorting = overrides;
    Graphic::MarkAllBelow(Owner());
}

void Canvas::Enabled() {
    Graphic::MarkAllBelow(Owner());
}
void Canvas::Disabled() {
    Graphic::MarkAllBelow(Owner());
}

}  // namespace Engine
