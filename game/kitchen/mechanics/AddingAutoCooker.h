// Cooks an extra ingredient by itself whenever its box is empty.
#pragma once

#include "game/kitchen/mechanics/AddingDefaultCooker.h"

namespace Zadodir {

class AddingAutoCooker final : public AddingDefaultCooker {
public:
    static void Describe(Engine::Fields<AddingAutoCooker>& f) { f.Base<AddingDefaultCooker>(); }

protected:
    void Connect() override;

private:
    void CookWhenEmpty();
    void SayWhyNot();
};

}  // namespace Zadodir
