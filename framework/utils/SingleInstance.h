// One plain object for the whole game, made when it is first used.
#pragma once

#include <memory>

#include "engine/app/Runtime.h"

namespace Tarvik {

template <class T>
class SingleInstance {
public:
    static T& Instance() {
        if (!Held()) RecreateInstance();
        return *Held();
    }
    static bool HasInstance() { return Held() != nullptr; }
    static void RecreateInstance() {
        if (!Held()) Engine::Runtime::Current().AtEnd([] { Held().reset(); });
        Held() = std::make_unique<T>();
    }

private:
    static std::unique_ptr<T>& Held() {
        static std::unique_ptr<T> instance;
        return instance;
    }
};

}  // namespace Tarvik
