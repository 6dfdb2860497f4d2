// A window's life: shown, hidden, and what happens between.
#pragma once

#include "game/ui/widgets/GameComponent.h"

namespace Zadodir {

// What is in a window. Each kind is a class of its own.
class BaseWindow : public GameComponent {};

class WindowController : public Engine::Component {
public:
    Engine::Ref<BaseWindow> Window() const { return Get<BaseWindow>(); }
};

}  // namespace Zadodir
