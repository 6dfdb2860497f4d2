// Says how tasks of one type look in the blog's window: their picture and what they ask for.
#pragma once

#include <memory>

#include "game/meta/blog/BlogTypes.h"

namespace Zadodir {

class BlogTaskItemView;

class IBlogTaskViewProvider {
public:
    virtual ~IBlogTaskViewProvider() = default;
    virtual void Apply(BlogTaskItemView& itemView) = 0;
};

// None for tasks that have no way of their own. They share the one for Unknown.
std::unique_ptr<IBlogTaskViewProvider> MakeBlogTaskViewProvider(BlogTaskType taskType);

}  // namespace Zadodir
