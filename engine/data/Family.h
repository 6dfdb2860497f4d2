// Classes can name the family under which all of its members are filed and found:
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
