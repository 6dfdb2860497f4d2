#include "engine/ui/CanvasGroup.h"

#include "engine/ui/Graphic.h"

namespace Engine {

void CanvasGroup::Describe(Fields<CanvasGroup>& f) {
    f.Value("alpha", &CanvasGroup::_alpha);
    f.Value("interactable", &CanvasGroup::_interactable);
    f.Value("blocks_touches", &CanvasGroup::_blocksTouches);
    f.Value("ignores_parent_groups", &CanvasGroup::_ignoresParentGroups);
}

void CanvasGroup::SetAlpha(float alpha) {
    if (_alpha == alpha) return;
    _alpha = alpha;
    if (IsActive()) Graphic::MarkAllBelow(Owner());
}

void CanvasGroup::SetIgnoresParentGroups(bool ignores) {
    if (_ignoresParentGroups == ignores) return;
    _ignoresParentGroups = ignores;
    if (IsActive()) Graphic::MarkAllBelow(Owner());
}

void CanvasGroup::Enabled() {
    Graphic::MarkAllBelow(Owner());
}
void CanvasGroup::Disabled() {
    Graphic::MarkAllBelow(Owner());
}

bool CanvasGroup::AllAbove(const Object& object, bool CanvasGroup::*flag) {
    for (const Object* at = &object; at; at = at->Parent().Get()) {
        Ref<CanvasGroup> group = at->Get<CanvasGroup>();
        if (!group || !group->IsEnabled()) continue;
        if (!((*group).*flag)) return false;
        if (group->_ignoresParentGroups) return true;
    }
    return true;
}

bool CanvasGroup::IsInteractable(const Object& object) {
    return AllAbove(object, &CanvasGroup::_interactable);
}
bool CanvasGroup::BlocksTouches(const Object& object) {
    return AllAbove(object, &CanvasGroup::_blocksTouches);
}

}  // namespace Engine
