#include "game/ui/windows/WindowDebugText.h"

#include "engine/text/Text.h"

namespace Zadodir {

Engine::Ref<Engine::Text> WindowDebugText::Text() const {
    return Get<Engine::Text>();
}

void WindowDebugText::SetText(std::string_view text) {
    if (Text()) Text()->SetText(text);
}

void WindowDebugText::Append(std::string_view text) {
    if (Text()) SetText(std::string(Text()->GetText()).append(text));
}

void WindowDebugText::AppendLine(std::string_view text) {
    Append("\n" + std::string(text) + "\n");
}

}  // namespace Zadodir
