// What surrounds a purchase: paying missing coins with gems, what was bought, and what has gone wrong.
#pragma once

#include <functional>

#include "framework/events/Subscriptions.h"
#include "game/core/player/CurrencyManager.h"
#include "game/meta/rewards/windows/BaseRewardWindow.h"
#include "game/meta/shop/PurchasesConfig.h"

namespace Zadodir {

class ImageWrapper;
class TextWrapper;

// Hands out what was bought.
class PurchaseResultWindow final : public CommonRewardWindow {
public:
    void ReceiveRewards() override;
};

// Asks before gems stand in for coins.
class PurchaseConfirmWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> ConfirmButton;
    Engine::Ref<TextWrapper> CoinsInfo, Description, SoftText, HardText, ButtonText;
    Engine::Ref<TextWrapper> Title;  // may be absent

    // `price` is that of the thing; `confirmAction` pays and answers whether it could.
    void Setup(const std::string& localeNode, const CurrencyPrice& price,
               const std::function<bool()>& confirmAction);
    void DeInit() override;

    static void Describe(Engine::Fields<PurchaseConfirmWindow>& f);

private:
    void ShowTexts();
    void OnConfirm();

    std::string _localeRootId;
    CurrencyPrice _price{0, 0};  // with gems for the missing coins
    int32_t _fullSoftPrice = 0;
    std::function<bool()> _confirmAction;
    Tarvik::Subscriptions _subscriptions;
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
    int _opening = 0;  // pictures of earlier ones may still come
};

}  // namespace Zadodir
