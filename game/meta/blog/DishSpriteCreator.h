// Draws the dishes that tasks ask for.
#pragma once

#include "engine/time/Promise.h"
#include "framework/utils/SingleBehaviour.h"

namespace Engine {
class Sprite;
}

namespace Zadodir {

class DishSpriteCreator final : public Tarvik::SingleBehaviour<DishSpriteCreator> {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    // None where it can't be drawn. There are no pictures of dishes yet.
    Engine::Promise<Sprite> GetOrCreateDishSprite(const std::string& /*episode*/,
                                                  const std::string& /*aliasName*/) {
        return Engine::Promise<Sprite>::Resolved(nullptr);
    }
    void RemoveDishSprite(const std::string& /*episode*/, const std::string& /*aliasName*/) {}
};

}  // namespace Zadodir
