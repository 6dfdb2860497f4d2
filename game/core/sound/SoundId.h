// Names a sound of SoundConfig.
#pragma once

#include "game/core/basics/ContentId.h"

namespace Zadodir {

class SoundId final : public ContentId {
    using ContentId::ContentId;
};

}  // namespace Zadodir
