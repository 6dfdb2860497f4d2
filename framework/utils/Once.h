// Makes a callback that does nothing after its first call, for answers from outside that may come twice.
#pragma once

#include <memory>
#include <utility>

namespace Tarvik {

template <class F>
auto Once(F action) {
    auto isOpen = std::make_shared<bool>(true);  // shared by all copies of the closure
    return [isOpen, action = std::move(action)](const auto&... values) {
        if (std::exchange(*isOpen, false)) action(values...);
    };
}

}  // namespace Tarvik
