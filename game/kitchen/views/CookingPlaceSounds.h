// What is heard from a place while it cooks.
#pragma once

#include "engine/core/Referable.h"

namespace Zadodir {

class BaseCookingPlace;

class CookingPlaceSounds : public Engine::Referable {
public:
    void Init(Engine::Ref<BaseCookingPlace> /*place*/) {}
    void Deinit() {}
};

}  // namespace Zadodir
