#include "game/meta/blog/IBlogTaskViewProvider.h"

namespace Zadodir {

// Until there is a window that shows tasks, nobody says how they look.
std::unique_ptr<IBlogTaskViewProvider> MakeBlogTaskViewProvider(BlogTaskType) {
    return nullptr;
}

}  // namespace Zadodir
