// Makes windows larger on tablets, which have room above and below a window made for a phone.
#pragma once

namespace Engine {
class Object;
}

namespace Zadodir {

// 1 on a phone, for parts of windows, and for windows that fill the screen's height.
float WindowScale(const Engine::Object& window);

}  // namespace Zadodir
