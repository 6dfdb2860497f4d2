// Tells between which characters a line may break.
#pragma once

namespace Engine {

constexpr bool IsBlank(char32_t c) {
    return c == ' ' || c == '\t' || c == '\n' || c == 0x200B || c == 0x3000;
}

bool CanBreakBetween(char32_t left, char32_t right);

}  // namespace Engine
