// The definitions that most features share.
#pragma once

#include "game/core/BaseStateController.h"
#include "game/core/DefsConfig.h"

namespace Zadodir {

class DefsController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // `config` must not be null, because `CommonInfo` dereferences it unchecked.
    void SetConfig(std::shared_ptr<const DefsConfig> config) { _config = std::move(config); }
    const Zadodir::CommonInfo& CommonInfo() const { return _config->CommonInfo; }

private:
    // Starts with default values, so that `CommonInfo` can be called before `SetConfig`.
    std::shared_ptr<const DefsConfig> _config = std::make_shared<DefsConfig>();
};

}  // namespace Zadodir
