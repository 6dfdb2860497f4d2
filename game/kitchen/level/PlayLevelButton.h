// A button that starts the next level of the restaurant in which the player is.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class PlayLevelButton final : public Engine::Component {
public:
    // False while there is none to start, or not enough energy.
    static bool StartNextLevel();

    void Started() override;

private:
    void OnClick() { StartNextLevel(); }
};

// And one that ends the level early.
class LeaveLevelButton final : public Engine::Component {
public:
    void Started() override;

private:
    void OnClick();
};

}  // namespace Zadodir
