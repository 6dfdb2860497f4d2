// Helpers with which scenario steps read their words, and find managers and stand-ins for services. They
// throw when something is wrong or missing.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "engine/data/Enum.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

using Words = std::vector<std::string>;

template <class T = int32_t>
T ReadNumber(const std::string& word) {
    T number{};
    if (!Engine::TryParse(word, number)) throw Engine::Error("\"" + word + "\" is no number");
    return number;
}

// `unknown` precedes an unknown word in the message: "there is no reward ".
template <class E>
E ReadName(const std::string& word, const char* unknown) {
    const auto value = Engine::TableOf<E>().Read(word);
    if (!value) throw Engine::Error(unknown + word);
    return static_cast<E>(*value);
}

template <class T>
T& Manager(const char* missing = "not in this scene") {
    const Engine::Ref<T> manager = GameState::TryGetManager<T>(true);
    return manager ? *manager : throw Engine::Error(missing);
}

template <class Own>
Own& StandInFor(auto& service) {
    if (Own* own = dynamic_cast<Own*>(&service)) return *own;
    throw Engine::Error("the game runs with a real service");
}

}  // namespace Zadodir
