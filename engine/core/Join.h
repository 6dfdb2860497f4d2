#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Engine {

// Join(names, ", ") is "Ann, Bob". `textOf` tells the text of an item that isn't one itself.
template <class Items, class TextOf = std::identity>
std::string Join(const Items& items, std::string_view separator, const TextOf& textOf = {}) {
    std::string joined;
    bool isFirst = true;
    for (const auto& item : items) {
        if (!isFirst) joined += separator;
        joined += std::invoke(textOf, item);
        isFirst = false;
    }
    return joined;
}

}  // namespace Engine
