// Debug text on the background of the windows.
#pragma once

#include <string_view>

#include "engine/object/Component.h"

namespace Engine {
class Text;
}

namespace Zadodir {

class WindowDebugText final : public Engine::Component {
public:
    Engine::Ref<Engine::Text> Text() const;

    void SetText(std::string_view text);
    void Append(std::string_view text);
    void AppendLine(std::string_view text);  // puts the text on a line of its own
    void ResetText() { SetText(""); }

    static void Describe(Engine::Fields<WindowDebugText>&) {}
};

}  // namespace Zadodir
