// A button that shows the next level of the restaurant in which the player is.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class PlayLevelButton final : public Engine::Component {
public:
    void Started() override;

private:
    void OnClick();
};

}  // namespace Zadodir
