// Picks an item at random, each as often as its weight says.
#pragma once

#include <functional>

#include "engine/core/Random.h"

namespace Tarvik {

// `weightOf` is a field or a function of the items. Returns nullptr for an empty list, and the first item
// when all weights are 0.
template <class Items, class Weight>
auto DrawByWeight(Items& items, const Weight& weightOf) -> decltype(&*items.begin()) {
    float total = 0, passed = 0;
    for (const auto& item : items) total += static_cast<float>(std::invoke(weightOf, item));
    const float drawn = Engine::Random::Current().Float(0, total);
    for (auto& item : items)
        if (drawn <= (passed += static_cast<float>(std::invoke(weightOf, item)))) return &item;
    return nullptr;
}

}  // namespace Tarvik
