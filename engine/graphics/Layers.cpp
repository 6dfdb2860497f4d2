#include "engine/graphics/Layers.h"

#include <algorithm>
#include <iterator>

namespace Engine {

// Some windows hide NotRenderInBackgroundCamera in the room behind them. The cameras that take a room's
// picture hide both of the last two layers.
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
