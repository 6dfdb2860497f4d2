#include "game/ui/lists/PaginationCreator.h"

#include "engine/ui/Toggle.h"

namespace Zadodir {

void PaginationCreator::Describe(Engine::Fields<PaginationCreator>& f) {
    f.Value("toggle_template", &PaginationCreator::ToggleTemplate).Required();
}

void PaginationCreator::CreateToggles(int count) {
    if (count < 0) return;
    Reset();
    for (int i = 0; i < count; ++i)
        _toggles.push_back(ToggleTemplate->Owner().Copy(&Owner())->Get<Engine::Toggle>());
}

void PaginationCreator::Reset() {
    for (const Engine::Ref<Engine::Toggle>& toggle : _toggles)
        if (toggle) toggle->Owner().Destroy();
    _toggles.clear();
}

}  // namespace Zadodir
