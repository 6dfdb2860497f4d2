// Classes can say to which family they belong, and are then known and filed together:
//     using Family = Component;
#pragma once

#include <typeindex>

namespace Engine {

template <class T>
std::type_index FamilyOf() {
    if constexpr (requires { typename T::Family; })
        return typeid(typename T::Family);
    else
        return typeid(T);
}

}  // namespace Engine
