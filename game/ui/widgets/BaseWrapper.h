// Base of the wrappers: thin components with which the game's views use a component of the engine on the same object.
#pragma once

#include <string_view>

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class Wrapper : public Engine::Component {
public:
    Engine::Sequence Sequence;

    // Replaces the field Sequence without ending the old one: call ResetSequence first.
    Engine::Sequence CreateSequence();
    void ResetSequence();  // ends the sequence without callbacks, at its final values unless it is endless

    void Show();
    void Hide();  // also restores the object's initial scale
    // Hides a wrapper that may be absent, and sets its scale to 1.
    static void Hide(Engine::Ref<Wrapper> wrapper);

    template <class T>
    static T& AddComponentToChild(std::string_view name, Engine::Ref<Engine::Object> parent) {
        return Engine::Object::Create(name, parent)->Add<T>();
    }

    void Created() override;
    void Destroyed() override;

private:
    Engine::Vec3 _initialScale{1, 1, 1};
};

template <class T>
class BaseWrapper : public Wrapper {
public:
    Engine::Ref<T> Value() const {
        if (!_valueComponent) _valueComponent = Get<T>();
        return _valueComponent;
    }

private:
    mutable Engine::Ref<T> _valueComponent;
};

}  // namespace Zadodir
