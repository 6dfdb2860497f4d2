// The name of a window's class. The build fails if a scene or template contains one that WindowContentSetup
// doesn't list.
#pragma once

#include <string>

#include "engine/core/Referable.h"
#include "engine/data/Value.h"
#include "framework/utils/WrapperException.h"

namespace Engine {
class Component;
class Object;
}  // namespace Engine

namespace Zadodir {

struct WindowType {
    std::string Name;

    template <class T>
    static WindowType Of() {
        return {Tarvik::ShortTypeName(typeid(T))};
    }
    // The component of the named class on the object.
    Engine::Ref<Engine::Component> In(const Engine::Object& object) const;
    bool operator==(const WindowType&) const = default;
};

}  // namespace Zadodir

template <>
struct Engine::TextForm<Zadodir::WindowType> {
    static bool Read(std::string_view text, std::string_view, Zadodir::WindowType& window) {
        window.Name = text;
        return true;
    }
    static std::string Write(const Zadodir::WindowType& window, std::string_view) { return window.Name; }
};
