// Windows that hand over bought goods, explain a failed purchase, or ask before gems pay for missing coins.
#pragma once

#include <functional>

#include "framework/events/Subscriptions.h"
#include "game/core/player/CurrencyManager.h"
#include "game/meta/rewards/windows/BaseRewardWindow.h"
#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

class ImageWrapper;
class TextWrapper;

// Shows the goods that the player has bought, and credits them.
class PurchaseResultWindow final : public CommonRewardWindow {
public:
    void ReceiveRewards() override;
};

// Asks before missing coins are paid with gems.
class PurchaseConfirmWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> ConfirmButton;
    Engine::Ref<TextWrapper> CoinsInfo, Description, SoftText, HardText, ButtonText;
    Engine::Ref<TextWrapper> Title;

    // `confirmAction` pays the price and returns whether that was possible.
    void Setup(const std::string& localeNode, const CurrencyPrice& price,
               const std::function<bool()>& confirmAction);
    void DeInit() override;

    static void Describe(Engine::Fields<PurchaseConfirmWindow>& f);

private:
    void ShowTexts();
    void OnConfirm();

    std::string _localeRootId;
    CurrencyPrice _price{0, 0};  // includes the gems for the missing coins
    int32_t _fullSoftPrice = 0;
    std::function<bool()> _confirmAction;
};

class PurchaseErrorWindow final : public BaseManagedWindow {
public:
    Engine::Ref<ImageWrapper> PackImage;
    Engine::Ref<ButtonWrapper> SupportButton;
    Engine::Ref<TextWrapper> Title, Desc;
    std::shared_ptr<const Engine::Sprite> DefaultFailImage;

    void Setup(const SharedPurchase& info, PurchaseFailReason failReason);
    void InitWindow() override;
    void DeInitWindow() override;

    static void Describe(Engine::Fields<PurchaseErrorWindow>& f);

private:
    void SetupSprite(const std::shared_ptr<const Engine::Sprite>& sprite);
    void OnSupportClick();

    bool _backgroundHideFlag = false;
    int _opening = 0;  // counts openings, since the picture of an earlier one may still be loading
};

}  // namespace Zadodir
