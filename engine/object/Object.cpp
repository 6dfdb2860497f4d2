/*
 * Keeps the tree of objects and what flows down it: whether an object is active, where it stands
 * and how large its rectangle is. Ownership runs from parent to child, or from a scene to its
 * roots, so a move takes an object out with Detach and hands it on through Attach or a scene's
 * list. Activity is pushed down at once and runs component hooks on the way. Places are just
 * marked as out of date and calculated when ToWorld or UpdateRect is asked. Copies are built
 * inactive and get their references redirected before they join a scene.
 */
#include "engine/object/Object.h"

#include "engine/object/ForAllOf.h"
#include "engine/object/Scene.h"

namespace Engine {

Ref<Object> Object::Create(std::string_view name, Ref<Object> parent) {
    Owned<Object> made(new Object(name));
    if (!parent) return Scenes::Current().SceneForNewRoots().Adopt(std::move(made));
    Object* object = made.get();
    object->_layer = parent->_layer;
    parent->Attach(std::move(made), parent->ChildCount());
    return object;
}

Owned<Object> Object::CreateTemplate(std::string_view name) {
    return Owned<Object>(new Object(name));
}

Object::~Object() = default;

// ---- Tree --------------------------------------------------------------------------------------------

Scene* Object::GetScene() const {
    const Object* root = this;
    while (root->_parent) root = root->_parent;
    return root->_scene;
}

std::vector<Owned<Object>>* Object::Siblings() const {
    if (_parent) return &_parent->_children;
    return _scene ? &_scene->_roots : nullptr;
}

Ref<Object> Object::Child(size_t index) const {
    return index < _children.size() ? _children[index].get() : nullptr;
}

Ref<Object> Object::Find(std::string_view path) const {
    size_t slash = path.find('/');
    for (const auto& child : _children) {
        // Siblings may share a name. If the first "A" has no "B" below it, the path "A/B" goes on
        // to the next "A".
        if (child->_name != path.substr(0, slash)) continue;
        if (slash == std::string_view::npos) return child.get();
        if (Ref<Object> found = child->Find(path.substr(slash + 1))) return found;
    }
    return {};
}

Ref<Object> Object::FindBelow(std::string_view name) const {
    for (const auto& child : _children) {
        if (child->_name == name) return child.get();
        if (Ref<Object> found = child->FindBelow(name)) return found;
    }
    return {};
}

size_t Object::SiblingIndex() const {
    auto* siblings = Siblings();
    if (!siblings) return 0;
    return std::find_if(siblings->begin(), siblings->end(),
                        [this](const auto& each) { return each.get() == this; }) -
           siblings->begin();
}

void Object::SetSiblingIndex(size_t index) {
    auto* siblings = Siblings();
    if (!siblings || ReferencesEnded()) return;
    // The list holds at least this object, so `size() - 1` can't wrap around.
    size_t from = SiblingIndex(), to = std::min(index, siblings->size() - 1);
    if (from == to) return;
    auto at = siblings->begin();
    // Rotating moves one entry and keeps the order of the others. In A B C D, moving B from 1 to 3
    // gives A C D B, and moving D from 3 to 1 gives A D B C.
    if (from < to)
        std::rotate(at + from, at + from + 1, at + to + 1);
    else
        std::rotate(at + to, at + from, at + from + 1);
    ++_treeVersion;
    TellWatchers();
}

// An object counts as below itself, which also lets SetParent refuse the object as its own parent.
bool Object::IsBelow(const Object& other) const {
    for (const Object* at = this; at; at = at->_parent)
        if (at == &other) return true;
    return false;
}

std::string Object::Path() const {
    return _parent ? _parent->Path() + "/" + _name : _name;
}

// Takes the object out of its parent or scene and gives its ownership to the caller. The root of a
// template has no list to leave, so the result is then null. Activity and place marks stay as they
// were; whoever attaches the object again has to bring them up to date.
Owned<Object> Object::Detach() {
    auto* siblings = Siblings();
    if (!siblings) return nullptr;
    auto own = std::find_if(siblings->begin(), siblings->end(),
                            [this](const auto& each) { return each.get() == this; });
    // Ownership has to leave the list before the entry is erased, or erasing would delete this
    // object.
    Owned<Object> self = std::move(*own);
    siblings->erase(own);
    ++_treeVersion;
    if (_parent) _parent->TellWatchers();
    _parent = nullptr;
    _scene = nullptr;
    return self;
}

// Links the child first and runs hooks last, so that they find the tree complete and the old place
// marked as out of date. An index beyond the end appends.
void Object::Attach(Owned<Object> child, size_t index) {
    Object& attached = *child;
    attached._parent = this;
    ++_treeVersion;
    _children.insert(_children.begin() + std::min(index, _children.size()), std::move(child));
    attached.MarkMoved();
    attached.MarkResized();
    attached.ApplyActivity(_active);
}

void Object::SetParent(Ref<Object> parent, Keep keep) {
    if (ReferencesEnded() || parent.Get() == _parent) return;
    if (parent && parent->IsBelow(*this)) return;
    if (!parent && !_parent) return;

    // The matrix and the scene must be read before Detach, which cuts the links to the old parent
    // and scene that both depend on.
    Matrix world = ToWorld();
    Scene* scene = GetScene();
    if (!parent && !scene) return;  // without a scene, the object can't become a root
    Owned<Object> self = Detach();
    if (!self) return;  // the root of a template can't get a parent
    if (parent) {
        parent->Attach(std::move(self), parent->ChildCount());
    } else {
        // Scene::Adopt doesn't mark the place, unlike Attach, and the matrix still contains the
        // old parent.
        MarkMoved();
        scene->Adopt(std::move(self));
    }
    if (keep == Keep::World) {
        SetPosition(world.Origin);
        // A skewed look can't be kept.
        Matrix above = _parent ? _parent->ToWorld().Inverse() : Matrix();
        // The old world axes, seen from the new parent, give the local rotation and scale: the
        // direction of x is the angle, and the lengths are the scales.
        Vec3 x = above.Direction(world.AxisX), y = above.Direction(world.AxisY);
        // Lengths lose the sign of a mirrored object, so the cross product supplies it. With x =
        // (-1, 0) and y = (0, 1) it is -1: the result is a turn by 180 degrees with a negative Y
        // scale, which looks the same.
        bool mirrored = x.X * y.Y - x.Y * y.X < 0;
        // A single angle about z can't describe an object tilted about x or y, so such an object
        // keeps its local rotation.
        if (_rotation.X == 0 && _rotation.Y == 0)
            SetLocalRotation({0, 0, std::atan2(x.Y, x.X) / DegreesToRadians});
        SetLocalScale({x.Length(), mirrored ? -y.Length() : y.Length(), _scale.Z});
    }
    NotifyParentChanged();
}

void Object::NotifyParentChanged() {
    // These loops go by index and read the size anew each time, because a hook may add components
    // or children and so move the vector's storage.
    for (size_t i = 0; i < _components.size(); ++i)
        if (_components[i]->_created) _components[i]->Guarded(&Component::ParentChanged);
    for (size_t i = 0; i < _children.size(); ++i) _children[i]->NotifyParentChanged();
}

void Object::Destroy() {
    if (ReferencesEnded()) return;
    // `self` keeps the object alive until End has run. For the root of a template it is null, and
    // the owner still holds the ended object.
    Owned<Object> self = Detach();
    End();
}

void Object::DestroyChildren() {
    while (!_children.empty()) _children.back()->Destroy();
}

// Ends the references to all objects of the tree before their components' hooks run.
void Object::End() {
    // The lambda gets itself as a parameter so that it can call itself for the children.
    auto end = [](auto& self, Object& object) -> void {
        object.EndReferences();
        for (auto& child : object._children) self(self, *child);
    };
    end(end, *this);
    auto run = [](auto& self, Object& object) -> void {
        // The flags are cleared directly, without ApplyActivity, so the components get End here
        // and no Refresh. An object's own components come before those of its children.
        object._activeSelf = object._active = false;
        for (size_t i = 0; i < object._components.size(); ++i) object._components[i]->End();
        for (size_t i = 0; i < object._children.size(); ++i) self(self, *object._children[i]);
    };
    run(run, *this);
}

void Object::SurviveSceneLoads() {
    if (_parent || !_scene || ReferencesEnded()) return;
    Scene& survivors = Scenes::Current().Survivors();
    if (_scene == &survivors) return;
    Owned<Object> self = Detach();
    // The root moves without ApplyActivity, so its components don't notice the change. Detach has
    // cleared `_scene`, hence it is set again here.
    _scene = &survivors;
    survivors._roots.push_back(std::move(self));
}

// ---- Copies ------------------------------------------------------------------------------------------

namespace {

using Copies = std::vector<std::pair<const Referable*, Referable*>>;

// Judges by the type alone, without a value, so that CopyAsTemplate can pass over whole fields. A
// record whose type isn't known without a value counts as holding none.
bool HoldsReferences(const ValueType& value) {
    switch (value.Kind) {
        case ValueKind::Reference:
            return true;
        case ValueKind::Record: {
            const Type* type = value.RecordType(nullptr);
            return type && std::any_of(type->Fields.begin(), type->Fields.end(),
                                       [](const Field& field) { return HoldsReferences(*field.Value); });
        }
        case ValueKind::List:
        case ValueKind::Optional:
        case ValueKind::Map:
            return HoldsReferences(*value.Item());
        default:
            return false;
    }
}

void PointToCopies(const ValueType& value, void* at,
                   const std::unordered_map<const Referable*, Referable*>& copies) {
    if (value.Kind == ValueKind::Reference) {
        // A target outside the copied tree isn't in the map, so the reference goes on pointing to
        // the original.
        auto copy = copies.find(value.Target(at));
        if (copy != copies.end()) value.Point(at, copy->second);
    } else if (value.Kind == ValueKind::Record) {
        for (const Field& field : value.RecordType(at)->Fields)
            PointToCopies(*field.Value, field.In(at), copies);
    } else if (value.Item()) {
        value.ForEach(at, [&](const void*, const void* item) {
            PointToCopies(*value.Item(), const_cast<void*>(item), copies);
        });
    }
}

}  // namespace

// Copies this object and everything below it, and notes each original with its twin in `copies`.
// References in the copied fields still point to the originals afterwards; CopyAsTemplate
// redirects them.
Owned<Object> Object::CopyTree(Copies& copies) const {
    Owned<Object> copy(new Object(_name));
    copies.emplace_back(this, copy.get());
    copy->_activeSelf = _activeSelf;
    copy->_isRect = _isRect;
    copy->_layer = _layer;
    // A rectangle's position may be out of date here. That does no harm, as the new object starts
    // with `_resized` set and calculates it from the anchors.
    copy->_position = _position;
    copy->_rotation = _rotation;
    copy->_scale = _scale;
    copy->_anchors = _anchors;
    copy->_components.reserve(_components.size());
    for (const auto& component : _components) {
        const Type& type = *component->_type;
        // The copy isn't active yet, so Add doesn't refresh the twin, and its fields are filled
        // before it is switched on.
        Component& twin = copy->Add(type);
        twin._enabled = component->_enabled;
        for (const Field& field : type.Fields) field.Value->Copy(field.In(component.get()), field.In(&twin));
        copies.emplace_back(component.get(), &twin);
    }
    copy->_children.reserve(_children.size());
    for (const auto& child : _children) {
        Owned<Object> twin = child->CopyTree(copies);
        twin->_parent = copy.get();
        copy->_children.push_back(std::move(twin));
    }
    return copy;
}

Owned<Object> Object::CopyAsTemplate() const {
    Copies copies;
    Owned<Object> copy = CopyTree(copies);

    // References are redirected in a second pass, since a field may point to an object whose twin
    // is made later in the first.
    std::unordered_map<const Referable*, Referable*> byOriginal;
    for (auto& [original, twin] : copies) {
        auto* component = dynamic_cast<Component*>(twin);
        if (!component) continue;
        for (const Field& field : component->GetType().Fields) {
            if (!HoldsReferences(*field.Value)) continue;
            // The map is built for the first field that needs it, so a tree without references
            // does without. `copies` holds at least the root, hence an empty map means that it
            // isn't built yet.
            if (byOriginal.empty()) byOriginal.insert(copies.begin(), copies.end());
            PointToCopies(*field.Value, field.In(component), byOriginal);
        }
    }
    return copy;
}

Ref<Object> Object::Copy(Ref<Object> parent) const {
    // The copy joins the tree only after its references are redirected, so hooks that run on
    // joining see the final ones.
    Owned<Object> copy = CopyAsTemplate();
    // A copy in layer 0 is to be shown by the cameras that show its parent.
    if (parent && !copy->_layer) copy->SetLayerBelow(parent->_layer);
    return parent ? parent->Adopt(std::move(copy))
                  : Scenes::Current().SceneForNewRoots().Adopt(std::move(copy));
}

Ref<Object> Object::Adopt(Owned<Object> child) {
    Object* adopted = child.get();
    Attach(std::move(child), _children.size());
    return adopted;
}

// ---- Activity ----------------------------------------------------------------------------------------

void Object::SetActive(bool active) {
    if (_activeSelf == active || ReferencesEnded()) return;
    _activeSelf = active;
    // A root takes its activity from its scene. In a template there is no scene, so switching on a
    // template's object leaves it inactive.
    bool above = _parent ? _parent->_active : _scene && _scene->IsLoaded();
    ApplyActivity(above);
    TellWatchers();
}

void Object::ApplyActivity(bool parentActive) {
    bool active = _activeSelf && parentActive;
    // Children depend on this result alone, so when it stays the same, nothing below can change
    // either. An object with `_activeSelf` off thus stops the walk when its parent is switched on.
    if (active == _active) return;
    _active = active;
    ++_treeVersion;
    // A hook may switch this object again. The nested ApplyActivity has then done the rest, and this loop
    // ends.
    ForAllOf(_components, [&](Component& each) { return each.Refresh(), _active == active; });
    if (_active != active) return;
    ForAllOf(_children, [&](Object& each) { return each.ApplyActivity(active), _active == active; });
}

Component& Object::Add(const Type& type) {
    if (!type.Create) throw Error(Types::NameOf(type.Id) + " can't be added to an object");
    void* made = type.Create();
    // Create returns a pointer to the type itself. Each step converts it to the next base, because
    // a base may lie at another address, until it fits the cast to Component.
    for (const Type* at = &type; at->Base; at = at->Base) made = at->AsBase(made);
    Owned<Component> component(static_cast<Component*>(made));
    component->_owner = this;
    component->_type = &type;
    Component& added = *component;
    _components.push_back(std::move(component));
    // On an inactive object, the component waits for ApplyActivity to refresh it.
    if (_active) added.Refresh();
    return added;
}

// ---- Place -------------------------------------------------------------------------------------------

void Object::MarkMoved() {
    // The version grows even if the mark is set already. Objects below are skipped in that case,
    // but PlaceVersion calls ToWorld, which clears the marks up to the root, so the next move
    // reaches a reader's object again.
    ++_placeVersion;
    if (_moved) return;  // everything below is marked already
    _moved = true;
    for (const auto& child : _children) child->MarkMoved();
}

void Object::MarkResized() {
    // A plain object ends the walk, since UpdateRect uses a parent's size only if the parent is a
    // rectangle.
    if (!_isRect) return;
    MarkMoved();
    TellWatchers();
    if (_resized) return;
    _resized = true;
    for (const auto& child : _children) child->MarkResized();
}

void Object::TellWatchers() {
    for (Object* object : {this, _parent}) {
        if (!object || !object->_watchesRects) continue;
        for (size_t i = 0; i < object->_components.size(); ++i)
            object->_components[i]->Guarded(&Component::RectsChanged);
    }
}

void Object::UpdateRect() const {
    if (!_resized) return;
    _resized = false;
    Vec2 parentSize, parentPivot{0.5f, 0.5f};
    if (_parent && _parent->_isRect) {
        parentSize = _parent->Size();
        parentPivot = _parent->_anchors.Pivot;
    }
    // For example, in a parent 200 wide with its pivot at 0.5, take anchors from 0 to 0.5,
    // SizeDelta -20, pivot 0.5 and Position 10. The width is 200 * 0.5 - 20 = 80, the reference is
    // 0.25, and the position is 200 * (0.25 - 0.5) + 10 = -40.
    _size = parentSize * (_anchors.Max - _anchors.Min) + _anchors.SizeDelta;
    Vec2 reference = _anchors.Min + (_anchors.Max - _anchors.Min) * _anchors.Pivot;
    Vec2 position = parentSize * (reference - parentPivot) + _anchors.Position;
    _position = {position.X, position.Y, _position.Z};
}

const Matrix& Object::ToWorld() const {
    if (_moved) {
        // The rectangle comes first, as it sets the `_position` that the matrix is made from.
        if (_isRect) UpdateRect();
        _toWorld = Matrix::From(_position, _rotation, _scale);
        if (_parent) _toWorld = _parent->ToWorld() * _toWorld;
        _moved = false;
    }
    return _toWorld;
}

Vec3 Object::LocalPosition() const {
    if (_isRect) UpdateRect();
    return _position;
}

void Object::SetLocalPosition(Vec3 position) {
    if (_isRect) {
        // The anchors must follow, or the next UpdateRect would undo the move. The shift is
        // measured from an up-to-date position: going from 5 to 8 turns an anchored 10 into 13.
        UpdateRect();
        Vec3 moved = position - _position;
        _anchors.Position += moved.XY();
    }
    _position = position;
    MarkMoved();
}

void Object::SetPosition(Vec3 position) {
    SetLocalPosition(_parent ? _parent->PointFromWorld(position) : position);
}

void Object::SetLocalRotation(Vec3 degrees) {
    _rotation = degrees;
    MarkMoved();
}

void Object::SetLocalScale(Vec3 scale) {
    _scale = scale;
    MarkMoved();
}

float Object::Rotation() const {
    Vec3 x = ToWorld().AxisX;
    // The angle lies between -180 and 180, so a root with a local rotation of 270 reads as -90.
    return std::atan2(x.Y, x.X) / DegreesToRadians;
}

void Object::SetRotation(float degrees) {
    float above = _parent ? _parent->Rotation() : 0;
    // Under a parent turned by 30 degrees, asking for 90 stores 60.
    SetLocalRotation({_rotation.X, _rotation.Y, degrees - above});
}

Vec3 Object::Scale() const {
    return ParentScale() * _scale;
}

Vec3 Object::ParentScale() const {
    Vec3 scale{1, 1, 1};
    // Multiplies the scales axis by axis and leaves rotations out of account.
    for (const Object* at = _parent; at; at = at->_parent) scale = scale * at->_scale;
    return scale;
}

// ---- UI rectangle ------------------------------------------------------------------------------------

void Object::MakeRect() {
    if (_isRect) return;
    // With the default anchors and a parent pivot of 0.5, this keeps the object where it was.
    _anchors.Position = _position.XY();
    _isRect = true;
    MarkResized();
}

void Object::SetAnchors(const Anchors& anchors) {
    MakeRect();
    if (_anchors == anchors) return;
    _anchors = anchors;
    MarkResized();
}

void Object::SetAnchoredPosition(Vec2 position) {
    if (_anchors.Position == position) return;
    // The size stays, so it is enough to move `_position`.
    if (!_resized) _position += Vec3(position - _anchors.Position);
    _anchors.Position = position;
    MarkMoved();
}

Vec2 Object::Size() const {
    if (!_isRect) return {};
    UpdateRect();
    return _size;
}

void Object::SetSize(Vec2 size) {
    MakeRect();
    Anchors anchors = _anchors;
    // If the anchors span 100 and SizeDelta is -20, the size is 80. Asking for 150 adds 70, and
    // 100 + 50 gives 150.
    anchors.SizeDelta += size - Size();
    SetAnchors(anchors);
}

Rect Object::LocalRect() const {
    Vec2 size = Size();
    // A size of 100 by 40 with the pivot (0.5, 0) starts at (-50, 0).
    return {-_anchors.Pivot.X * size.X, -_anchors.Pivot.Y * size.Y, size.X, size.Y};
}

void Object::SetPivot(Vec2 pivot) {
    MakeRect();
    Anchors anchors = _anchors;
    // The anchored position stays, so the rectangle shifts by the pivot's change times SizeDelta.
    // With a SizeDelta.X of 100, going from 0.5 to 0 moves the left edge 50 to the right.
    anchors.Pivot = pivot;
    SetAnchors(anchors);
}

// ---- Drawing -----------------------------------------------------------------------------------------

void Object::SetLayer(int layer) {
    _layer = static_cast<int8_t>(layer);
}

void Object::SetLayerBelow(int layer) {
    SetLayer(layer);
    for (const auto& child : _children) child->SetLayerBelow(layer);
}

}  // namespace Engine
