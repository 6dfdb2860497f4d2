#include "engine/ui/Button.h"

namespace Engine {

void Button::PointerClicked(const Pointer&) {
    if (CanBeUsed()) Clicked.Fire();
}

}  // namespace Engine
