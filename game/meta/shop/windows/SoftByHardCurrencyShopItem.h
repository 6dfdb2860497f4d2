// A card that sells coins for gems. It calls its `BuyFinishAction` with whether they were bought.
#pragma once

#include "game/core/configs/DefsConfig.h"
#include "game/meta/shop/windows/BaseShopItem.h"

namespace Zadodir {

class CurrencyText;
class HardPriceButtonView;
class ImageWrapper;

class SoftByHardCurrencyShopItem final : public BaseShopItem {
public:
    using BuyFinishAction = std::function<void(const SoftPackageInfo&, bool)>;

    Engine::Ref<Zadodir::CurrencyText> CurrencyText;
    Engine::Ref<ImageWrapper> CurrencyImage;
    Engine::Ref<Zadodir::HardPriceButtonView> HardPriceButtonView;

    void Init() override {}
    void Init(const SoftPackageInfo& packageInfo, BuyFinishAction buyFinishAction);
    void DeInit() override;

    static void Describe(Engine::Fields<SoftByHardCurrencyShopItem>& f);

private:
    void SetupCurrencyImage(const std::string& image);
    void OnBuy();
    static bool TryBuySoftCurrency(const SoftPackageInfo& packageInfo);

    std::optional<SoftPackageInfo> _softPackageInfo;
    BuyFinishAction _buyFinishAction;
};

}  // namespace Zadodir
