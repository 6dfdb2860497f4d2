#include "game/meta/rewards/RewardItem.h"

#include "engine/core/Text.h"

namespace Zadodir {

std::string RewardItem::ToString() const {
    return Engine::Format("Reward: (type: '{0}', name: '{1}', value: '{2}')", Engine::EnumName(Type()),
                          Name(), Value());
}

}  // namespace Zadodir
