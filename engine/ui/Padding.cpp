#include "engine/ui/Padding.h"

namespace Engine {

bool TextForm<Padding>::Read(std::string_view text, std::string_view format, Padding& out) {
    Rect four;
    if (TextForm<Rect>::Read(text, format, four)) {
        out = {four.X, four.Y, four.Width, four.Height};
        return true;
    }
    float all;
    if (!TextForm<float>::Read(text, format, all)) return false;
    out = {all, all, all, all};
    return true;
}

std::string TextForm<Padding>::Write(const Padding& p, std::string_view format) {
    return TextForm<Rect>::Write({p.Left, p.Bottom, p.Right, p.Top}, format);
}

}  // namespace Engine
