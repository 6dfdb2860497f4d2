// Base of the cards with a button that sells something for money, gems or an advert.
#pragma once

#include "game/core/basics/GameComponent.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

class BaseShopItem : public GameComponent {
public:
    Engine::Ref<ButtonWrapper> BuyButton;

    virtual void Init() = 0;
    virtual void DeInit() {}

    static void Describe(Engine::Fields<BaseShopItem>& f) { PARTS(f, BuyButton); }
};

}  // namespace Zadodir
