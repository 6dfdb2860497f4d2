// The window of a special offer. It loads the offer's own page, a template with its cards. When a one-time
// offer is closed without a purchase, `OfferClosingConfirmationWindow` asks whether the player gives it up.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "game/meta/shop/PurchasesConfig.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class BaseSpecialOfferSubWindow;
class ButtonWrapper;
class ShopBundleView;
class TextWrapper;
struct Purchase_Finished;

class SpecialOfferWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::Object> LoadingAnim;  // covers the window while the page loads or a payment runs
    Engine::Ref<Engine::Object> BackColor;

    using BaseWindow::Init;
    void Init(const SharedOffer& offer);
    void DeInit() override;

    static void Describe(Engine::Fields<SpecialOfferWindow>& f);

private:
    void OnTemplateLoaded(const SharedOffer& offer, const Engine::Ref<BaseSpecialOfferSubWindow>& loaded);
    void ShowPage(const BaseSpecialOfferSubWindow& loaded);
    void RemovePage();
    void UpdateHierarchy();
    void OnClickCloseButton();
    void OnPurchaseStarted();
    void OnPurchaseFinished(const Purchase_Finished& e);
    void CloseIfSoldOut();

    Engine::Ref<BaseSpecialOfferSubWindow> _specialOfferSubWindow;
    SharedOffer _specialOfferInfo;
    bool _isPurchaseComplete = false;  // also true after a failure that closes the window
};

// Asks whether the player gives up a one-time offer. Unless he confirms, the offer is shown again.
class OfferClosingConfirmationWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> ConfirmButton, BackButton;

    using BaseWindow::Init;
    void Init(const SharedOffer& offer);
    void DeInit() override;

    static void Describe(Engine::Fields<OfferClosingConfirmationWindow>& f);

private:
    void OnConfirm();
    void OnPurchaseFinished(const Purchase_Finished& e);
    void CloseIfSoldOut();

    SharedOffer _specialOfferInfo;
    bool _isConfirm = false;
};

// ---- The countdown

class SpecialOfferTimerView final : public Engine::Component {
public:
    Tarvik::EventBus<Engine::Ref<SpecialOfferTimerView>> OnTimeUpdate;
    Engine::Ref<TextWrapper> TimerText;

    void Setup(const SharedOffer& offer);
    void DeInit();
    Tarvik::TimeDelta Time() const;
    bool IsCounting() const;

    static void Describe(Engine::Fields<SpecialOfferTimerView>& f);

    void Destroyed() override { DeInit(); }

private:
    void Tick();

    SharedOffer _specialOfferInfo;
    Tarvik::IntervalAsyncUpdater _intervalAsyncUpdater{{this, &SpecialOfferTimerView::Tick}, 1};
};

// ---- The pages

class BaseSpecialOfferSubWindow : public GameComponent {
public:
    Engine::Ref<ButtonWrapper> CloseButton;
    Engine::Ref<TextWrapper> Title;
    // `SetupBySize` puts a purchase on the first free card whose `PackSize` is that of the purchase's view,
    // or `Unknown`.
    std::vector<Engine::Ref<ShopBundleView>> BundleViews;
    Engine::Ref<SpecialOfferWindow> Window;

    virtual void Init(const SharedOffer& offer);
    virtual void DeInit();
    bool IsBundleExists(const SharedPurchase& purchase) const;

    static void Describe(Engine::Fields<BaseSpecialOfferSubWindow>& f);

protected:
    virtual std::vector<Engine::Ref<ShopBundleView>> AllBundleViews() const { return BundleViews; }
    static void SetupBundleView(const SharedPurchase& purchase, const SharedOffer& offer,
                                const Engine::Ref<ShopBundleView>& bundleView);
    void SetupBySize(const std::vector<SharedPurchase>& purchases, const SharedOffer& offer);
};

class SpecialOfferSubWindow : public BaseSpecialOfferSubWindow {
public:
    void Init(const SharedOffer& offer) override;
    void DeInit() override;

    static void Describe(Engine::Fields<SpecialOfferSubWindow>& f) { f.Base<BaseSpecialOfferSubWindow>(); }
};

// `NoAdsIcon` replaces the reward that removes adverts. Without that reward, `StarsIcon` is shown.
class StarterPackOfferSubWindow : public SpecialOfferSubWindow {
public:
    Engine::Ref<Engine::Object> StarsIcon, NoAdsIcon;

    void Init(const SharedOffer& offer) override;

    static void Describe(Engine::Fields<StarterPackOfferSubWindow>& f);

private:
    void TryShowNoAdsIcon();
};
class NoAdsOfferSubWindow final : public StarterPackOfferSubWindow {};

// A character or decoration. `RegularSpecialOfferSubWindow` shows those that the offer's view names.
class RegularSpecialOfferWindowElement final : public Engine::Component {
public:
    std::string ElementName;

    static void Describe(Engine::Fields<RegularSpecialOfferWindowElement>& f) {
        f.Value("name", &RegularSpecialOfferWindowElement::ElementName);
    }

    void Created() override {
        if (ElementName.empty()) ElementName = Owner().Name();
    }
};

// A page on which a character presents the offer.
class RegularSpecialOfferSubWindow final : public BaseSpecialOfferSubWindow {
public:
    using Elements = std::vector<Engine::Ref<RegularSpecialOfferWindowElement>>;

    Engine::Ref<ShopBundleView> DefaultBundleView;  // for an offer with one purchase
    // Used instead of `DefaultBundleView` for a purchase with an avatar or a frame.
    Engine::Ref<ShopBundleView> BundleViewWithAvatar;
    Elements Characters, Decors;
    Engine::Ref<Engine::Object> DialogBubbleRoot;
    Engine::Ref<TextWrapper> DialogText;
    bool UseTimer = true;
    Engine::Ref<SpecialOfferTimerView> DefaultTimerView, OnlyNowTimerView;
    Engine::Ref<Engine::Object> OneTimeView;

    void Init(const SharedOffer& offer) override;
    void DeInit() override;

    static void Describe(Engine::Fields<RegularSpecialOfferSubWindow>& f);

private:
    std::vector<Engine::Ref<ShopBundleView>> AllBundleViews() const override;
    bool SetupSingle(const SharedPurchase& purchase, const SharedOffer& offer);
    void ShowPhrase(const std::string& phrase);
    void ShowTimer(const SharedOffer& offer, bool onlyNow);
    void OnTimeUpdate(const Engine::Ref<SpecialOfferTimerView>& timer);

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
