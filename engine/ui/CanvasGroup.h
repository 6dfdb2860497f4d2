// Sets the opacity of the graphics at and below its object, and whether they can be touched.
#pragma once

#include "engine/object/Component.h"

namespace Engine {

class CanvasGroup : public Component {
public:
    float Alpha() const { return _alpha; }  // multiplies with that of the groups above
    void SetAlpha(float alpha);
    // While false, the controls at and below this object do nothing when they are touched, but still take the
    // touches.
    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable) { _interactable = interactable; }
    // While false, touches go through to what lies behind.
    bool BlocksTouches() const { return _blocksTouches; }
    void SetBlocksTouches(bool blocks) { _blocksTouches = blocks; }
    // While true, groups further up have no effect on this object and those below.
    bool IgnoresParentGroups() const { return _ignoresParentGroups; }
    void SetIgnoresParentGroups(bool ignores);

    // False when one of the groups that have an effect on the object says so.
    static bool IsInteractable(const Object& object);
    static bool BlocksTouches(const Object& object);

    static void Describe(Fields<CanvasGroup>& f);

    void Enabled() override;
    void Disabled() override;

private:
    static bool AllAbove(const Object& object, bool CanvasGroup::*flag);

    float _alpha = 1;
    bool _interactable = true;
    bool _blocksTouches = true;
    bool _ignoresParentGroups = false;
};

}  // namespace Engine
