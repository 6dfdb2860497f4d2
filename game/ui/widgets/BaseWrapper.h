// Base of the wrappers: thin components through which the game's views reach what the engine shows. A wrapper
// sits on the same object as the component that it wraps.
#pragma once

#include <string_view>

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"

namespace Zadodir {

class Wrapper : public Engine::Component {
public:
    // What moves this object just now; there is never more than one.
    Engine::Sequence Sequence;

    Engine::Sequence CreateSequence();  // takes the place of the held one, which plays on: reset that first
    void ResetSequence();               // the held one jumps to its end and calls nobody

    void Show();
    void Hide();  // when it is shown again, it has the size of its template
    // The same for one that may be absent; it then has its full size.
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
    // The wrapped component; absent when the object has none.
    Engine::Ref<T> Value() const {
        if (!_valueComponent) _valueComponent = Get<T>();
        return _valueComponent;
    }

private:
    mutable Engine::Ref<T> _valueComponent;
};

}  // namespace Zadodir
