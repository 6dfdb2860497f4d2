// Cooks an extra ingredient, such as croutons, and puts it into its box.
#pragma once

#include "game/kitchen/mechanics/BatchMechanic.h"

namespace Zadodir {

class AddingDefaultCooker : public BatchMechanic {
public:
    Engine::Ref<Zadodir::FoodProvider> FoodProvider;  // the box that each batch fills up

    static void Describe(Engine::Fields<AddingDefaultCooker>& f);

protected:
    void Connect() override;
    bool HandOut(const Foods& batch) override;
};

}  // namespace Zadodir
