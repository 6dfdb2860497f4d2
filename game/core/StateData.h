// A document of saved progress: the records of the controllers under their keys.
#pragma once

#include <memory>
#include <string>

#include "game/core/BaseState.h"

namespace Zadodir {

class StateData {
public:
    int32_t ClientVersion = 0;       // of the game that wrote it, as one number
    bool ChangedExternally = false;  // by somebody else than the game
    Engine::OrderedMap<std::string, std::shared_ptr<BaseState>> ControllerStates;
};

}  // namespace Zadodir
