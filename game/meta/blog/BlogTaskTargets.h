// What the next tasks can be about: restaurants, dishes, guests and events that the player can reach now, without what was
// just done or is being done.
#pragma once

#include <vector>

#include "game/meta/blog/BlogTypes.h"

namespace Zadodir {

struct BlogTaskList;
struct BlogTaskTarget;

std::vector<BlogTaskTarget> GetBlogTaskTargets(BlogTaskType type, const BlogTaskList& tasks);

}  // namespace Zadodir
