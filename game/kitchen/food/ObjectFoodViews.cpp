/*
 * Shows foods by switching, copying or moving whole objects instead of drawing them. Each view
 * asks the FoodController for the upgrade level and picks its entry with AtLevel. The views that
 * switch or move start with a Hide, so that nothing remains from an earlier level when a food is
 * shown again without being hidden in between.
 */
#include "game/kitchen/food/ObjectFoodViews.h"

#include "game/core/basics/AtLevel.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;
using Engine::Vec3;

// Empty references are skipped, so a list may have gaps.
static void Switch(const std::vector<Ref<Object>>& objects, bool on) {
    for (const Ref<Object>& object : objects)
        if (object) object->SetActive(on);
}

void ObjectFoodView::Describe(Engine::Fields<ObjectFoodView>& f) {
    f.List("objects", &ObjectFoodView::LevelObjects);
}

void ObjectFoodView::Created() {
    for (const Ref<Object>& object : LevelObjects)
        if (object) _motion.HoldBelow(*object);
}

void ObjectFoodView::ShowFood(FoodController& food) {
    Hide();
    if (Ref<Object> object = AtLevel(LevelObjects, food.CurUpgradeLevel())) object->SetActive(true);
    // Hide switches off only the level objects, so the owner is activated here, even if the level
    // has no object.
    Owner().SetActive(true);
}

void ObjectFoodView::Hide() {
    Switch(LevelObjects, false);
}

void ObjectLevelInfo::Describe(Engine::Fields<ObjectLevelInfo>& f) {
    f.List("objects", &ObjectLevelInfo::Objects);
}
void MultipleObjectsFoodView::Describe(Engine::Fields<MultipleObjectsFoodView>& f) {
    f.List("levels", &MultipleObjectsFoodView::Levels);
}

void MultipleObjectsFoodView::ShowFood(FoodController& food) {
    // Everything goes off before the new level goes on. With levels {A, B} and {A, C}, the reverse
    // order would switch off the shared A again.
    Hide();
    Switch(AtLevel(Levels, food.CurUpgradeLevel()).Objects, true);
}

void MultipleObjectsFoodView::Hide() {
    for (const ObjectLevelInfo& level : Levels) Switch(level.Objects, false);
}

void TemplateFoodView::Describe(Engine::Fields<TemplateFoodView>& f) {
    f.List("templates", &TemplateFoodView::LevelTemplates);
}

void TemplateFoodView::ShowFood(FoodController& food) {
    if (!_viewComponent) {
        Ref<Object> original = AtLevel(LevelTemplates, food.CurUpgradeLevel());
        // Nothing is stored in this case, so the next ShowFood looks for a template again.
        if (!original) return;
        _viewComponent = original->Copy(&Owner());
        _viewComponent->SetLocalScale({1, 1, 1});
    }
    _viewComponent->SetActive(true);
}

void TemplateFoodView::Hide() {
    if (_viewComponent) _viewComponent->SetActive(false);
}

// ---- Places ------------------------------------------------------------------------------------------

void TransformInfo::Describe(Engine::Fields<TransformInfo>& f) {
    f.Value("at", &TransformInfo::Position);
    f.Value("turn", &TransformInfo::Rotation);
    f.Value("scale", &TransformInfo::Scale);
}
void TransformViewBase::Describe(Engine::Fields<TransformViewBase>& f) {
    f.List("levels", &TransformViewBase::LevelTransforms);
}

static void Move(Object& object, Vec3 by, float turn, float scale) {
    object.SetLocalPosition(object.LocalPosition() + by);
    object.SetLocalRotation(object.LocalRotation() + Vec3{0, 0, turn});
    object.SetLocalScale(object.LocalScale() * scale);
}

// Hide undoes the last change first, as a place shows its foods again whenever one is added.
void TransformViewBase::Apply(FoodController& food) {
    // Changes are relative and would add up: a scale of 0.5 applied twice would give 0.25. The
    // qualified call runs this class's Hide even if a subclass overrides it.
    TransformViewBase::Hide();
    if (LevelTransforms.empty()) return;
    const TransformInfo& info = AtLevel(LevelTransforms, food.CurUpgradeLevel());
    Move(Owner(), info.Position, info.Rotation, info.Scale);
    // Remembers the entry, not the level, so that Hide undoes what was applied even if the upgrade
    // level has changed since. It points into LevelTransforms, which must not change while the
    // food is shown.
    _currentTransformInfo = &info;
}

void TransformViewBase::Hide() {
    // Clearing the pointer makes a second Hide do nothing. A scale of 0.5 is undone by the factor
    // 1 / 0.5 = 2.
    const TransformInfo* info = std::exchange(_currentTransformInfo, nullptr);
    if (info) Move(Owner(), -info->Position, -info->Rotation, info->Scale != 0 ? 1 / info->Scale : 1);
}

}  // namespace Zadodir
