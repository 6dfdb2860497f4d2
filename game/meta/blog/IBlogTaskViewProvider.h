// Sets the picture and the description of a task in the blog's window.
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

// Null for types without a provider of their own; these use the one for `Unknown`.
std::unique_ptr<IBlogTaskViewProvider> MakeBlogTaskViewProvider(BlogTaskType taskType);

}  // namespace Zadodir
