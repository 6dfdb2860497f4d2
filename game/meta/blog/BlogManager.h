// The player's blog as the windows of a scene show it.
#pragma once

#include "game/core/state/BaseManager.h"

namespace Zadodir {

class BlogManager final : public BaseManager {
public:
    BlogManager() { Name = "BlogManager"; }

    bool AddBlogXp(int32_t /*points*/) { return false; }  // false when they can't be given
};

}  // namespace Zadodir
