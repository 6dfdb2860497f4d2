#include "engine/ui/Alignment.h"

namespace Engine {

const EnumTable& NamesOf(Alignment*) {
    static const EnumTable names{{{"top_left", 0},
                                  {"top", 1},
                                  {"top_right", 2},
                                  {"left", 3},
                                  {"center", 4},
                                  {"right", 5},
                                  {"bottom_left", 6},
                                  {"bottom", 7},
                                  {"bottom_right", 8}},
                                 static_cast<int64_t>(Alignment::Center)};
    return names;
}

}  // namespace Engine
