#include "engine/graphics/Layers.h"

#include <algorithm>
#include <iterator>

namespace Engine {

// A talk or window in front of the view hides the third layer. Snapshots of the view leave out the third and the
// fourth.
static constexpr std::string_view Names[] = {"Default", "UI", "NotRenderInBackgroundCamera",
                                             "NotRenderInSnapshots"};

int Layers::Find(std::string_view name) {
    auto at = std::find(std::begin(Names), std::end(Names), name);
    return at == std::end(Names) ? -1 : static_cast<int>(at - std::begin(Names));
}

std::string_view Layers::Name(int layer) {
    return layer >= 0 && layer < static_cast<int>(std::size(Names)) ? Names[layer] : std::string_view();
}

}  // namespace Engine
