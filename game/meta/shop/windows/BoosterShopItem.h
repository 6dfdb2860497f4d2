// Sells a pack of one booster for gems, and tells its owner whether it was bought.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/meta/shop/windows/BaseShopItem.h"

namespace Zadodir {

class BoosterAmountView;
class BoosterView;
class HardPriceButtonView;
class HintView;
class LocaleText;
class TextWrapper;

class BoosterShopItem final : public BaseShopItem {
public:
    using BuyFinishAction = std::function<void(BoosterType, bool)>;

    Engine::Ref<Zadodir::HardPriceButtonView> HardPriceButtonView;
    Engine::Ref<Zadodir::BoosterView> BoosterView;
    Engine::Ref<LocaleText> Header, Description;
    Engine::Ref<TextWrapper> Amount;            // in the pack
    Engine::Ref<BoosterAmountView> AmountView;  // what the player has; may be absent
    Engine::Ref<HintView> DescriptionHint;      // says what it does, at a tap on the sign; both may be absent
    Engine::Ref<ButtonWrapper> HintIcon;

    void Init() override {}
    // In a moment of need the pack and its price are others.
    void Init(BoosterType boosterType, BuyFinishAction buyFinishAction, bool fromShopWindow,
              bool momentOfNeed);
    void DeInit() override;

    static void Describe(Engine::Fields<BoosterShopItem>& f);

private:
    void SetupBuyButton();
    void ShowHint();
    void OnBuy() { TryBuyBoosters(_boosterType); }
    void TryBuyBoosters(BoosterType boosterType);

    BoosterType _boosterType = BoosterType::None;
    BuyFinishAction _buyFinishAction;
    bool _fromShopWindow = false;
    bool _momentOfNeed = false;
};

}  // namespace Zadodir
