#include "engine/text/TextAnimator.h"

namespace Engine {

void TextAnimator::Refresh() {
    if (!_text) return;
    _text->_looks.clear();
    _text->Rebuild();
    _text->ShowMovedCorners();
}

CharacterLook TextAnimator::Look(int character) const {
    if (!_text || static_cast<size_t>(character) >= _text->_looks.size()) return {};
    return _text->_looks[character];
}

template <class V>
void TextAnimator::Change(int character, V CharacterLook::*what, V value) {
    if (!_text || static_cast<size_t>(character) >= _text->Characters().size()) return;
    std::vector<CharacterLook>& looks = _text->_looks;
    if (looks.size() < _text->Characters().size()) looks.resize(_text->Characters().size());
    if (looks[character].*what == value) return;
    looks[character].*what = value;
    _text->ShowMovedCorners();
}

template void TextAnimator::Change(int, float CharacterLook::*, float);
template void TextAnimator::Change(int, Vec2 CharacterLook::*, Vec2);

}  // namespace Engine
