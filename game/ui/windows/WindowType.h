// A class of windows, by the name that it has in the catalogue. In files it is just that name, and one that can't open
// stops the build.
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
    Engine::Ref<Engine::Component> In(const Engine::Object& object) const;  // that component of an object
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
