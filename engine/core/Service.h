// Base of classes with a single instance that all code can reach: `Clock::Current()`, `Scenes::Current()` …
#pragma once

#include <utility>

#include "engine/core/Referable.h"

namespace Engine {

// The newest instance is the current one, so a test can put its own in front for a while.
template <class T>
class Service {
public:
    static T& Current() {
        if (!_current) throw AbsentReference(typeid(T).name());
        return static_cast<T&>(*_current);
    }
    static bool Exists() { return _current; }

    Service(const Service&) = delete;
    Service& operator=(const Service&) = delete;

protected:
    Service() : _before(std::exchange(_current, this)) {}
    ~Service() { _current = _before; }

private:
    static inline Service* _current = nullptr;
    Service* _before;
};

}  // namespace Engine
