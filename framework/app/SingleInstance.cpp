#include "framework/app/SingleInstance.h"

#include "engine/app/Runtime.h"

namespace Tarvik {

void CallAtEndOfGame(void (*clear)()) {
    Engine::Runtime::Current().AtEnd(clear);
}

}  // namespace Tarvik
