// Holds one instance of a class. Instance() makes it if need be.
#pragma once

#include <memory>

namespace Tarvik {

// Calls `clear` when the running game ends, the last one registered first.
void CallAtEndOfGame(void (*clear)());

template <class T>
class SingleInstance {
public:
    static T& Instance() {
        if (!Held()) RecreateInstance();
        return *Held();
    }
    static bool HasInstance() { return Held() != nullptr; }
    static void RecreateInstance() {
        if (!Held()) CallAtEndOfGame([] { Held().reset(); });
        Held() = std::make_unique<T>();
    }

private:
    static std::unique_ptr<T>& Held() {
        static std::unique_ptr<T> instance;
        return instance;
    }
};

}  // namespace Tarvik
