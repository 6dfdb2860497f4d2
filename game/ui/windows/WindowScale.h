// A tablet has room above and below a window that is made for a phone. There the window stands larger.
#pragma once

namespace Engine {
class Object;
}

namespace Zadodir {

// 1 on a phone, and for parts of windows and those that fill the screen's height by themselves.
float WindowScale(const Engine::Object& window);

}  // namespace Zadodir
