// What a place in the HUD does when a reward lands on it.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class UiRewardCollectEffect : public Engine::Component {
public:
    virtual void Play() {}
};

}  // namespace Zadodir
