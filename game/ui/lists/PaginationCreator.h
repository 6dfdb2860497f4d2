// The row of dots below a view with several pages.
#pragma once

#include "engine/object/Component.h"

namespace Engine {
class Toggle;
}

namespace Zadodir {

class PaginationCreator : public Engine::Component {
public:
    Engine::Ref<Engine::Toggle> ToggleTemplate;

    void CreateToggles(int count);  // replaces the present dots; a negative count changes nothing
    void Reset();
    const std::vector<Engine::Ref<Engine::Toggle>>& Toggles() const { return _toggles; }

    static void Describe(Engine::Fields<PaginationCreator>& f);

private:
    std::vector<Engine::Ref<Engine::Toggle>> _toggles;
};

}  // namespace Zadodir
