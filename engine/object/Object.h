// A thing in a scene: a name, a place, children and components.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/object/Component.h"

namespace Engine {

class Scene;

enum class Keep { Local, World };       // what stays as it was when the parent changes
enum class Inactive { Skip, Include };  // whether a search looks into objects that are switched off

// The place of a UI rectangle in its parent's: corners as fractions of the parent, plus fixed distances.
struct Anchors {
    Vec2 Min{0.5f, 0.5f}, Max{0.5f, 0.5f};
    Vec2 Pivot{0.5f, 0.5f};
    // The pivot's distance from the point at the fraction `Pivot` of the rectangle that the anchors span.
    Vec2 Position;
    Vec2 SizeDelta;  // size beyond what the anchors span
    bool operator==(const Anchors&) const = default;
};

class Object final : public Referable {
public:
    // Without `parent`, the object becomes a root of the active scene.
    static Ref<Object> Create(std::string_view name, Ref<Object> parent = {});
    // Makes an object that belongs to no scene and runs no hooks; the caller owns it.
    static Owned<Object> CreateTemplate(std::string_view name);
    ~Object() override;

    const std::string& Name() const { return _name; }
    void SetName(std::string_view name) { _name = name; }

    // ---- Tree -------------------------------------------------------------------------------------------
    Ref<Object> Parent() const { return _parent; }
    // An absent parent makes the object a root of its scene. Nothing happens when `parent` lies below the
    // object.
    void SetParent(Ref<Object> parent, Keep keep = Keep::World);
    size_t ChildCount() const { return _children.size(); }
    Ref<Object> Child(size_t index) const;
    const std::vector<Owned<Object>>& Children() const { return _children; }
    Ref<Object> Find(std::string_view path) const;  // by names from child to child, such as "Panel/Button"
    Ref<Object> FindBelow(std::string_view name) const;
    size_t SiblingIndex() const;
    // An index beyond the last puts the object last.
    void SetSiblingIndex(size_t index);
    // Grows whenever the active objects and components of any tree, or their order, may have changed.
    static uint32_t TreeVersion() { return _treeVersion; }
    bool IsBelow(const Object& other) const;  // whether this is `other` or lies anywhere below it
    std::string Path() const;
    Scene* GetScene() const;  // nullptr in a template

    // Copies the object with everything below it. References from one copied object to another then point to
    // the copies. Works on templates, too.
    Ref<Object> Copy(Ref<Object> parent = {}) const;
    Owned<Object> CopyAsTemplate() const;
    // `child`, which belonged to no scene, becomes the last child.
    Ref<Object> Adopt(Owned<Object> child);
    void Destroy();
    void DestroyChildren();
    // Keeps a root object when other scenes load. Does nothing for an object with a parent.
    void SurviveSceneLoads();

    // ---- Activity ---------------------------------------------------------------------------------------
    bool IsActiveSelf() const { return _activeSelf; }
    // The object and all its ancestors are switched on, in a loaded scene.
    bool IsActive() const { return _active; }
    void SetActive(bool active);

    // ---- Components -------------------------------------------------------------------------------------
    template <class T>
    T& Add() {
        return static_cast<T&>(Add(TypeOf<T>()));
    }
    Component& Add(const Type& type);
    template <class T>
    Ref<T> Get() const;
    template <class T>
    Ref<T> GetOrAdd() {
        Ref<T> present = Get<T>();
        return present ? present : Ref<T>(&Add<T>());
    }
    template <class T>
    std::vector<Ref<T>> All() const;
    template <class T>
    Ref<T> GetBelow(Inactive inactive = Inactive::Skip) const;  // this object first, then depth first
    template <class T>
    std::vector<Ref<T>> AllBelow(Inactive inactive = Inactive::Skip) const;
    template <class T>
    Ref<T> GetAbove(bool withSelf = true) const;
    const std::vector<Owned<Component>>& Components() const { return _components; }

    // ---- Place ------------------------------------------------------------------------------------------
    Vec3 LocalPosition() const;
    void SetLocalPosition(Vec3 position);
    Vec3 LocalRotation() const { return _rotation; }  // degrees about x, y and z; may go beyond 360
    void SetLocalRotation(Vec3 degrees);
    Vec3 LocalScale() const { return _scale; }
    void SetLocalScale(Vec3 scale);

    Vec3 Position() const { return ToWorld().Origin; }
    void SetPosition(Vec3 position);
    float Rotation() const;  // degrees about z, in the world
    void SetRotation(float degrees);
    Vec3 Scale() const;
    Vec3 ParentScale() const;  // the combined scale of all ancestors
    const Matrix& ToWorld() const;
    Vec3 PointToWorld(Vec3 local) const { return ToWorld().Point(local); }
    Vec3 PointFromWorld(Vec3 world) const { return ToWorld().Inverse().Point(world); }
    // Grows whenever the world matrix or the rectangle may have changed.
    uint32_t PlaceVersion() const {
        ToWorld();
        return _placeVersion;
    }

    // ---- UI rectangle -----------------------------------------------------------------------------------
    bool IsRect() const { return _isRect; }
    void MakeRect();
    const Anchors& GetAnchors() const { return _anchors; }
    void SetAnchors(const Anchors& anchors);
    Vec2 AnchoredPosition() const { return _anchors.Position; }
    void SetAnchoredPosition(Vec2 position);
    Vec2 Size() const;
    void SetSize(Vec2 size);  // changes the SizeDelta of the anchors
    Rect LocalRect() const;   // in the object's own coordinates, whose origin is the pivot
    void SetPivot(Vec2 pivot);
    // Switches the hook Component::RectsChanged on or off for this object's components.
    void WatchRects(bool watch) { _watchesRects = watch; }

    // ---- Drawing ----------------------------------------------------------------------------------------
    int Layer() const { return _layer; }  // one of 32, see Layers
    void SetLayer(int layer);
    void SetLayerBelow(int layer);  // this and everything below

private:
    friend class Component;
    friend class Scene;
    friend class Scenes;

    explicit Object(std::string_view name) : _name(name) {}

    void ApplyActivity(bool parentActive);
    void Attach(Owned<Object> child, size_t index);
    Owned<Object> Detach();
    std::vector<Owned<Object>>* Siblings() const;
    void End();
    void MarkMoved();
    void MarkResized();
    void TellWatchers();
    void NotifyParentChanged();
    void UpdateRect() const;
    Owned<Object> CopyTree(std::vector<std::pair<const Referable*, Referable*>>& copies) const;

    template <class T, class Visit>
    bool VisitBelow(Inactive inactive, const Visit& visit) const;

    static inline uint32_t _treeVersion = 1;

    std::string _name;
    Object* _parent = nullptr;
    Scene* _scene = nullptr;  // set on roots only
    std::vector<Owned<Object>> _children;
    std::vector<Owned<Component>> _components;
    bool _activeSelf = true;
    bool _active = false;
    bool _isRect = false;
    bool _watchesRects = false;
    mutable bool _moved = true;    // the world matrix is out of date
    mutable bool _resized = true;  // the rectangle's size and position are out of date
    int8_t _layer = 0;
    mutable uint32_t _placeVersion = 0;

    mutable Vec3 _position;  // a UI rectangle's position is calculated from its anchors
    Vec3 _rotation;
    Vec3 _scale{1, 1, 1};
    mutable Matrix _toWorld;
    Anchors _anchors;
    mutable Vec2 _size;
};

// ---- Searches ----------------------------------------------------------------------------------------

template <class T>
Ref<T> Object::Get() const {
    for (const auto& component : _components)
        if (T* fit = component->template As<T>()) return fit;
    return {};
}

template <class T>
std::vector<Ref<T>> Object::All() const {
    std::vector<Ref<T>> found;
    for (const auto& component : _components)
        if (T* fit = component->template As<T>()) found.push_back(fit);
    return found;
}

template <class T, class Visit>
bool Object::VisitBelow(Inactive inactive, const Visit& visit) const {
    if (inactive == Inactive::Skip && !_activeSelf) return false;
    for (const auto& component : _components)
        if (T* fit = component->template As<T>())
            if (visit(fit)) return true;
    for (const auto& child : _children)
        if (child->VisitBelow<T>(inactive, visit)) return true;
    return false;
}

template <class T>
Ref<T> Object::GetBelow(Inactive inactive) const {
    Ref<T> found;
    VisitBelow<T>(inactive, [&](T* fit) { return found = fit, true; });
    return found;
}

template <class T>
std::vector<Ref<T>> Object::AllBelow(Inactive inactive) const {
    std::vector<Ref<T>> found;
    VisitBelow<T>(inactive, [&](T* fit) { return found.push_back(fit), false; });
    return found;
}

template <class T>
Ref<T> Object::GetAbove(bool withSelf) const {
    for (const Object* at = withSelf ? this : _parent; at; at = at->_parent)
        if (Ref<T> fit = at->Get<T>()) return fit;
    return {};
}

template <class T>
Ref<T> Component::Get() const {
    return Owner().Get<T>();
}

}  // namespace Engine
