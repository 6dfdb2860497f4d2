// FamilyOf<T>() is the type by which `Assets` finds assets of class T: T itself, or the family that T names:
//     using Family = DataAsset;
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
