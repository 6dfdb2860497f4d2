// The room's Play button: leads to the level that it shows.
#pragma once

#include "game/meta/episodes/NextLevelButton.h"

namespace Zadodir {

class RoomNextLevelButton final : public NextLevelButton {
public:
    void Init() override;

private:
    void OnClick();
};

}  // namespace Zadodir
