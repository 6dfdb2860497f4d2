// Names a text of the locale configs, such as "Windows.NameWindow.Title".
#pragma once

#include "game/core/basics/ContentId.h"

namespace Zadodir {

class TextId final : public ContentId {
    using ContentId::ContentId;
};

}  // namespace Zadodir
