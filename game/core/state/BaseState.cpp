#include "game/core/state/BaseState.h"

namespace Zadodir {

void BaseState::Describe(Engine::Fields<BaseState>& f) {
    f.Value("cfg_ver", &BaseState::CfgVer);
}

}  // namespace Zadodir
