// Finds the targets that a new task of one type can have now, such as the restaurants that the player has
// reached.
#pragma once

#include <vector>

#include "game/meta/blog/BlogTypes.h"

namespace Zadodir {

struct BlogTaskList;
struct BlogTaskTarget;

std::vector<BlogTaskTarget> GetBlogTaskTargets(BlogTaskType type, const BlogTaskList& tasks);

// False while the time isn't known.
bool IsBlogTaskEventOver(const BlogTaskTarget& target);

}  // namespace Zadodir
