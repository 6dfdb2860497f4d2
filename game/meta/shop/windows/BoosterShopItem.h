// A card that sells a pack of boosters for gems. It calls its `BuyFinishAction` with whether they were
// bought.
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
    Engine::Ref<TextWrapper> Amount;            // how many boosters the pack has
    Engine::Ref<BoosterAmountView> AmountView;  // optional: how many boosters of this type the player has
    Engine::Ref<HintView> DescriptionHint;      // opened by a tap on `HintIcon`; both are optional
    Engine::Ref<ButtonWrapper> HintIcon;

    void Init() override {}
    // With `momentOfNeed`, the size and price of the pack can differ from those in the shop.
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
