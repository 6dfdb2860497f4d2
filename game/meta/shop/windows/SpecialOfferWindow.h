// Where a special offer is seen: a window that hosts the offer's own page, a template with its cards, and asks once more
// before an offer that comes only once is given up.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "game/meta/shop/PurchasesConfig.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class BaseSpecialOfferSubWindow;
class ButtonWrapper;
class ShopBundleView;
class SpecialOffersSubManager;
class TextWrapper;
struct Purchase_Finished;

class SpecialOfferWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::Object> LoadingAnim;  // lies over everything while something is on its way
    Engine::Ref<Engine::Object> BackColor;    // lies under everything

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
    void OnPurchaseStarted() { LoadingAnim->SetActive(true); }
    void OnPurchaseFinished(const Purchase_Finished& e);

    Engine::Ref<BaseSpecialOfferSubWindow> _specialOfferSubWindow;
    SharedOffer _specialOfferInfo;
    bool _isPurchaseComplete = false;  // or has failed
    Tarvik::Subscriptions _subscriptions;
};

// An offer that comes only once is gone when this is confirmed, and back when it isn't.
class OfferClosingConfirmationWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> ConfirmButton, BackButton;

    using BaseWindow::Init;
    void Init(const SharedOffer& offer);
    void DeInit() override;

    static void Describe(Engine::Fields<OfferClosingConfirmationWindow>& f);

private:
    void OnConfirm();

    SharedOffer _specialOfferInfo;
    bool _isConfirm = false;
};

// ---- How long it lasts

class SpecialOfferTimerView final : public Engine::Component {
public:
    Tarvik::EventBus<Engine::Ref<SpecialOfferTimerView>> OnTimeUpdate;  // each second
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
    Engine::Ref<TextWrapper> Title;  // may be absent
    // Of those for a purchase's size, or for any, the first free one takes it.
    std::vector<Engine::Ref<ShopBundleView>> BundleViews;
    Engine::Ref<SpecialOfferWindow> Window;

    virtual void Init(const SharedOffer& offer);
    virtual void DeInit();
    bool IsBundleExists(const SharedPurchase& purchase) const;  // it can be bought here

    static void Describe(Engine::Fields<BaseSpecialOfferSubWindow>& f);

protected:
    virtual std::vector<Engine::Ref<ShopBundleView>> AllBundleViews() const { return BundleViews; }
    static Engine::Ref<SpecialOffersSubManager> Offers();
    static void SetupBundleView(const SharedPurchase& purchase, const SharedOffer& offer,
                                const Engine::Ref<ShopBundleView>& bundleView);
    void SetupBySize(const std::vector<SharedPurchase>& purchases, const SharedOffer& offer);
};

// Nothing but cards.
class SpecialOfferSubWindow : public BaseSpecialOfferSubWindow {
public:
    void Init(const SharedOffer& offer) override;
    void DeInit() override;

    static void Describe(Engine::Fields<SpecialOfferSubWindow>& f) { f.Base<BaseSpecialOfferSubWindow>(); }
};

// That no adverts come any more is shown large, and not among the other things.
class StarterPackOfferSubWindow : public SpecialOfferSubWindow {
public:
    Engine::Ref<Engine::Object> StarsIcon, NoAdsIcon;  // one or the other

    void Init(const SharedOffer& offer) override;

    static void Describe(Engine::Fields<StarterPackOfferSubWindow>& f);

private:
    void TryShowNoAdsIcon();
};
class NoAdsOfferSubWindow final : public StarterPackOfferSubWindow {};

// One of the people or things of which a page shows those that its offer names.
class RegularSpecialOfferWindowElement final : public Engine::Component {
public:
    std::string ElementName;  // not said: that of its object

    static void Describe(Engine::Fields<RegularSpecialOfferWindowElement>& f) {
        f.Value("name", &RegularSpecialOfferWindowElement::ElementName);
    }

    void Created() override {
        if (ElementName.empty()) ElementName = Owner().Name();
    }
};

// Somebody who says what it is about, and how long it lasts.
class RegularSpecialOfferSubWindow final : public BaseSpecialOfferSubWindow {
public:
    using Elements = std::vector<Engine::Ref<RegularSpecialOfferWindowElement>>;

    Engine::Ref<ShopBundleView> DefaultBundleView;  // for an offer of one purchase
    // The same, with a face or a frame in it; may be absent.
    Engine::Ref<ShopBundleView> BundleViewWithAvatar;
    Elements Characters, Decors;
    Engine::Ref<Engine::Object> DialogBubbleRoot;  // may be absent, like all that follow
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
