#include "game/core/state/BaseStateController.h"

#include "framework/utils/WrapperException.h"

namespace Zadodir {

const std::string& BaseStateController::DebugName() const {
    if (_debugName.empty()) _debugName = Tarvik::ShortTypeName(typeid(*this));
    return _debugName;
}

}  // namespace Zadodir
