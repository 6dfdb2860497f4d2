#include "game/meta/shop/windows/SpecialOfferWindow.h"

#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/locale/TimeTexts.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/SpecialOffersSubManager.h"
#include "game/meta/shop/windows/ShopItem.h"
#include "game/meta/shop/windows/SpecialOfferIcon.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Log;

constexpr auto Offers = &PurchaseManager::SpecialOffersManager;

static PurchasesController& Shop() {
    return GameState::Instance().Get<PurchasesController>();
}
// What was bought elsewhere can leave nothing to buy in an offer.
static bool IsSoldOut(const SharedOffer& offer) {
    return Offers() && Offers()->GetPurchasesForSpecialOffer(offer, false).empty();
}

// ---- The window --------------------------------------------------------------------------------------

void SpecialOfferWindow::Describe(Engine::Fields<SpecialOfferWindow>& f) {
    PARTS(f, LoadingAnim, BackColor);
}

// Subscribes before the cards do: a card may forget its purchase when that is bought, and
// `OnPurchaseFinished` still looks for it there.
void SpecialOfferWindow::Init(const SharedOffer& offer) {
    _specialOfferInfo = offer;
    _isPurchaseComplete = false;
    Controller()->SetCanBeHiddenByPlayer(true);
    _subscriptions.When<Purchase_Started>(this, &SpecialOfferWindow::OnPurchaseStarted);
    _subscriptions.When<Purchase_Finished>(this, &SpecialOfferWindow::OnPurchaseFinished);
    _subscriptions.When(Shop().OnGranted, this, &SpecialOfferWindow::CloseIfSoldOut);
    LoadingAnim->SetActive(true);
    UpdateHierarchy();
    const auto show = [self = Ref<SpecialOfferWindow>(this),
                       offer](const Ref<BaseSpecialOfferSubWindow>& loaded) {
        if (self) self->OnTemplateLoaded(offer, loaded);
    };
    if (Offers()) Offers()->GetOrLoadSpecialOfferWindowTemplate(offer).Then(show);
}

void SpecialOfferWindow::OnTemplateLoaded(const SharedOffer& offer,
                                          const Ref<BaseSpecialOfferSubWindow>& loaded) {
    if (!_specialOfferInfo || _specialOfferInfo != offer)
        return;  // the window was closed meanwhile, or shows another offer
    if (loaded)
        ShowPage(*loaded);
    else
        Log::TraceError(GameLogTag::Window, "SpecialOfferWindow.Setup: SpecialOfferSubWindow is null");
    LoadingAnim->SetActive(false);
    UpdateHierarchy();
}

void SpecialOfferWindow::ShowPage(const BaseSpecialOfferSubWindow& loaded) {
    RemovePage();
    BaseSpecialOfferSubWindow& page = CreateInstance(loaded, &Owner());
    _specialOfferSubWindow = &page;
    page.Window = this;
    page.Init(_specialOfferInfo);
    if (!page.CloseButton) return;
    page.CloseButton->RemoveAllAndAddListener({this, &SpecialOfferWindow::OnClickCloseButton});
    // Offers open by themselves, where the player may just be tapping something else.
    page.CloseButton->Owner().GetOrAdd<TapGuard>()->IgnoreTaps();
}

void SpecialOfferWindow::RemovePage() {
    const Ref<BaseSpecialOfferSubWindow> page = std::exchange(_specialOfferSubWindow, nullptr);
    if (!page) return;
    page->DeInit();
    page->Owner().Destroy();
}

void SpecialOfferWindow::UpdateHierarchy() {
    LoadingAnim->SetSiblingIndex(SIZE_MAX);
    BackColor->SetSiblingIndex(0);
}

void SpecialOfferWindow::DeInit() {
    RemovePage();
    const SharedOffer offer = std::exchange(_specialOfferInfo, nullptr);
    if (offer && offer->IsOneTimeOffer() && !_isPurchaseComplete)
        CommonWindowsHelper::TryShowOfferClosingConfirmationWindow(offer);
}

void SpecialOfferWindow::OnClickCloseButton() {
    if (Controller()->CanBeHiddenByPlayer()) Controller()->CommonHide();
}

// Whoever closed a one-time offer during its payment would be asked whether to give it up.
void SpecialOfferWindow::OnPurchaseStarted() {
    LoadingAnim->SetActive(true);
    if (_specialOfferInfo->IsOneTimeOffer()) Controller()->SetCanBeHiddenByPlayer(false);
}

void SpecialOfferWindow::OnPurchaseFinished(const Purchase_Finished& e) {
    const bool isOwn = _specialOfferSubWindow && _specialOfferSubWindow->IsBundleExists(e.Product);
    // The end of another payment doesn't end the offer's own one.
    if (!isOwn && Shop().IsPaying()) return;
    Controller()->SetCanBeHiddenByPlayer(true);
    if (!_specialOfferSubWindow) return;
    LoadingAnim->SetActive(false);
    if (!isOwn) return;
    // A one-time offer stays open if its payment has failed.
    if (e.Result || !_specialOfferInfo->IsOneTimeOffer()) {
        _isPurchaseComplete = true;
        Controller()->HideWhenSeen();
    }
    if (PurchaseManager::Instance()) PurchaseManager::Instance()->ShowPurchaseEnd(e);
}

void SpecialOfferWindow::CloseIfSoldOut() {
    if (!IsSoldOut(_specialOfferInfo)) return;
    _isPurchaseComplete = true;
    Controller()->HideWhenSeen();
}

// ---- Asking once more --------------------------------------------------------------------------------

void OfferClosingConfirmationWindow::Describe(Engine::Fields<OfferClosingConfirmationWindow>& f) {
    PARTS(f, ConfirmButton, BackButton);
}

void OfferClosingConfirmationWindow::Init(const SharedOffer& offer) {
    _specialOfferInfo = offer;
    _isConfirm = false;
    ConfirmButton->RemoveAllAndAddListener({this, &OfferClosingConfirmationWindow::OnConfirm});
    BackButton->RemoveAllAndAddListener({this, [this] { Controller()->Hide(); }});
    _subscriptions.When<Purchase_Finished>(this, &OfferClosingConfirmationWindow::OnPurchaseFinished);
    _subscriptions.When(Shop().OnGranted, this, &OfferClosingConfirmationWindow::CloseIfSoldOut);
}

void OfferClosingConfirmationWindow::OnConfirm() {
    _isConfirm = true;
    Controller()->HideWhenSeen();
}

// A payment that ends late may buy the offer now.
void OfferClosingConfirmationWindow::OnPurchaseFinished(const Purchase_Finished& e) {
    if (e.Result && e.SpecialOfferInfo && e.SpecialOfferInfo->Name == _specialOfferInfo->Name) OnConfirm();
}
void OfferClosingConfirmationWindow::CloseIfSoldOut() {
    if (IsSoldOut(_specialOfferInfo)) OnConfirm();
}

void OfferClosingConfirmationWindow::DeInit() {
    ConfirmButton->RemoveAllListeners();
    BackButton->RemoveAllListeners();
    const SharedOffer offer = std::exchange(_specialOfferInfo, nullptr);
    if (offer && !_isConfirm && Offers()) Offers()->ShowSpecialOfferWindow(offer, true);
}

// ---- The countdown -----------------------------------------------------------------------------------

void SpecialOfferTimerView::Describe(Engine::Fields<SpecialOfferTimerView>& f) {
    PARTS(f, TimerText);
}

Tarvik::TimeDelta SpecialOfferTimerView::Time() const {
    return Offers() ? Offers()->GetSpecialOfferRemainingTime(_specialOfferInfo) : Tarvik::TimeDelta::Zero;
}
bool SpecialOfferTimerView::IsCounting() const {
    return _specialOfferInfo && !Time().IsZero() && GameState::Instance().Get<TimeController>().IsAvailable();
}

void SpecialOfferTimerView::Setup(const SharedOffer& offer) {
    _specialOfferInfo = offer;
    _intervalAsyncUpdater.Stop();
    Owner().SetActive(IsCounting());
    if (IsCounting()) _intervalAsyncUpdater.Start();
}
void SpecialOfferTimerView::DeInit() {
    _intervalAsyncUpdater.Stop();
}

void SpecialOfferTimerView::Tick() {
    TimerText->SetupText(GetTimeString(Time(), 2));
    OnTimeUpdate.Fire(this);
}

// ---- Every page --------------------------------------------------------------------------------------

void BaseSpecialOfferSubWindow::Describe(Engine::Fields<BaseSpecialOfferSubWindow>& f) {
    f.Value("CloseButton", &BaseSpecialOfferSubWindow::CloseButton);
    f.Value("Title", &BaseSpecialOfferSubWindow::Title);
    f.List("bundles", &BaseSpecialOfferSubWindow::BundleViews);
}

void BaseSpecialOfferSubWindow::Init(const SharedOffer& offer) {
    if (!offer)
        return Log::TraceError(GameLogTag::Window, "BaseSpecialOfferSubWindow.Init: offerInfo is null");
    if (Title) Title->SetupText(Offers() ? Offers()->GetSpecialOfferTitle(offer) : "");
    for (const Ref<ShopBundleView>& view : AllBundleViews()) view->Owner().SetActive(false);
}

void BaseSpecialOfferSubWindow::DeInit() {
    if (CloseButton) CloseButton->RemoveAllListeners();
    Window = nullptr;
    for (const Ref<ShopBundleView>& view : AllBundleViews()) view->DeInit();
}

bool BaseSpecialOfferSubWindow::IsBundleExists(const SharedPurchase& purchase) const {
    return purchase && std::ranges::any_of(AllBundleViews(), [&](const Ref<ShopBundleView>& view) {
               return view->Info() && view->Info()->Name == purchase->Name;
           });
}

void BaseSpecialOfferSubWindow::SetupBundleView(const SharedPurchase& purchase, const SharedOffer& offer,
                                                const Ref<ShopBundleView>& bundleView) {
    const SharedView view =
        PurchaseManager::Instance()->GetViewForPurchase(purchase, PlacementType::SpecialOffer);
    if (!view)
        return Log::TraceErrorFormat(GameLogTag::Window,
                                     "SpecialOfferSubWindow.SetupBundleView: viewInfo for {0} is null",
                                     purchase->Name);
    if (!bundleView)
        return Log::TraceError(GameLogTag::Window,
                               "SpecialOfferSubWindow.SetupBundleView: shopBundleView for is null");
    if (offer->View == SpecialOfferViewInfo::NoAdsPack) return;
    bundleView->Init(purchase, view, offer);
    bundleView->Owner().SetActive(true);
}

void BaseSpecialOfferSubWindow::SetupBySize(const std::vector<SharedPurchase>& purchases,
                                            const SharedOffer& offer) {
    if (purchases.size() > BundleViews.size())
        Log::TraceErrorFormat(GameLogTag::Window,
                              "SpecialOfferSubWindow.Init: purchases for {0} > BundleViews", offer->Name);
    for (const SharedPurchase& purchase : purchases) {
        const SharedView view =
            PurchaseManager::Instance()->GetViewForPurchase(purchase, PlacementType::SpecialOffer);
        if (!view) {
            Log::TraceErrorFormat(GameLogTag::Window, "SpecialOfferSubWindow.Init: viewInfo for {0} is null",
                                  purchase->Name);
            continue;
        }
        const auto free = std::ranges::find_if(BundleViews, [&](const Ref<ShopBundleView>& each) {
            return !each->Owner().IsActiveSelf() &&
                   (each->PackSize == view->PackSize || each->PackSize == PackSize::Unknown);
        });
        if (free == BundleViews.end())
            Log::TraceErrorFormat(GameLogTag::Window,
                                  "SpecialOfferSubWindow.Init: bundleView for {0} not found", purchase->Name);
        else
            SetupBundleView(purchase, offer, *free);
    }
}

// ---- SpecialOfferSubWindow ---------------------------------------------------------------------------

void SpecialOfferSubWindow::Init(const SharedOffer& offer) {
    BaseSpecialOfferSubWindow::Init(offer);
    if (offer && Offers()) SetupBySize(Offers()->GetPurchasesForSpecialOffer(offer, false), offer);
}

void SpecialOfferSubWindow::DeInit() {
    const SharedPurchase first = BundleViews.empty() ? nullptr : BundleViews.front()->Info();
    if (first)
        TellPublisher("self_button_click",
                      {{"gift_pop_up_home_close", SpecialOfferIcon::PayIdOf(first->Name)}});
    BaseSpecialOfferSubWindow::DeInit();
}

void StarterPackOfferSubWindow::Describe(Engine::Fields<StarterPackOfferSubWindow>& f) {
    f.Base<SpecialOfferSubWindow>();
    PARTS(f, StarsIcon, NoAdsIcon);
}

void StarterPackOfferSubWindow::Init(const SharedOffer& offer) {
    SpecialOfferSubWindow::Init(offer);
    TryShowNoAdsIcon();
}

void StarterPackOfferSubWindow::TryShowNoAdsIcon() {
    bool hasNoAds = false;
    for (const Ref<ShopBundleView>& card : BundleViews) {
        if (!card->Owner().IsActiveSelf()) continue;
        const auto& items = card->Rewards->ActiveItems();
        const auto noAds = std::ranges::find_if(items, [](const RewardItemViewsHolder::View& item) {
            return item->Owner().IsActiveSelf() && item->RewardItemInfo.Type == RewardItemType::NoAds;
        });
        if (noAds == items.end()) continue;
        (*noAds)->Hide();
        hasNoAds = true;
    }
    NoAdsIcon->SetActive(hasNoAds);
    StarsIcon->SetActive(!hasNoAds);
}

// ---- RegularSpecialOfferSubWindow --------------------------------------------------------------------

void RegularSpecialOfferSubWindow::Describe(Engine::Fields<RegularSpecialOfferSubWindow>& f) {
    f.Base<BaseSpecialOfferSubWindow>();
    f.Value("DefaultBundleView", &RegularSpecialOfferSubWindow::DefaultBundleView);
    f.Value("BundleViewWithAvatar", &RegularSpecialOfferSubWindow::BundleViewWithAvatar);
    f.List("characters", &RegularSpecialOfferSubWindow::Characters);
    f.List("decors", &RegularSpecialOfferSubWindow::Decors);
    f.Value("DialogBubbleRoot", &RegularSpecialOfferSubWindow::DialogBubbleRoot);
    f.Value("DialogText", &RegularSpecialOfferSubWindow::DialogText);
    f.Value("use_timer", &RegularSpecialOfferSubWindow::UseTimer);
    f.Value("DefaultTimerView", &RegularSpecialOfferSubWindow::DefaultTimerView);
    f.Value("OnlyNowTimerView", &RegularSpecialOfferSubWindow::OnlyNowTimerView);
    f.Value("OneTimeView", &RegularSpecialOfferSubWindow::OneTimeView);
}

std::vector<Ref<ShopBundleView>> RegularSpecialOfferSubWindow::AllBundleViews() const {
    std::vector<Ref<ShopBundleView>> all = BundleViews;
    for (const Ref<ShopBundleView>& single : {DefaultBundleView, BundleViewWithAvatar})
        if (single) all.push_back(single);
    return all;
}

static void ShowOnly(const RegularSpecialOfferSubWindow::Elements& elements, const std::string& name) {
    for (const Ref<RegularSpecialOfferWindowElement>& element : elements)
        element->Owner().SetActive(element->ElementName == name);
}

void RegularSpecialOfferSubWindow::Init(const SharedOffer& offer) {
    BaseSpecialOfferSubWindow::Init(offer);
    if (!offer || !Offers()) return;
    const std::vector<SharedPurchase> purchases = Offers()->GetPurchasesForSpecialOffer(offer, false);
    if (purchases.empty())
        return Log::TraceError(GameLogTag::Window, "RegularSpecialOfferSubWindow.Init: purchases.Count == 0");
    if (purchases.size() > 1)
        SetupBySize(purchases, offer);
    else if (!SetupSingle(purchases.front(), offer))
        return;

    const auto view = Offers()->TryGetSpecialOfferView(offer);
    if (!view) return;
    ShowOnly(Characters, view->Character);
    ShowOnly(Decors, view->Decor);
    ShowPhrase(view->PhraseType);
    ShowTimer(offer, view->OnlyNowTimer);
    if (OneTimeView) OneTimeView->SetActive(offer->IsOneTimeOffer());
}

bool RegularSpecialOfferSubWindow::SetupSingle(const SharedPurchase& purchase, const SharedOffer& offer) {
    const SharedPack pack = PurchaseManager::Instance()->GetRewardPackForPurchase(purchase);
    if (!pack) {
        Log::TraceErrorFormat(Tarvik::LogTag::IAP, "ShopBundleView.GetRewards: reward is null for {0}",
                              purchase->Name);
        return false;
    }
    if (!PurchaseManager::Instance()->GetViewForPurchase(purchase, PlacementType::SpecialOffer)) {
        Log::TraceErrorFormat(GameLogTag::Window,
                              "RegularSpecialOfferSubWindow.Init: viewInfo for {0} is null", purchase->Name);
        return false;
    }
    const bool hasLook =
        std::ranges::any_of(pack->RewardItems(), [](const std::shared_ptr<RewardItem>& item) {
            return item->ItemInfo().Type == RewardItemType::Avatar ||
                   item->ItemInfo().Type == RewardItemType::AvatarFrame;
        });
    SetupBundleView(purchase, offer,
                    hasLook && BundleViewWithAvatar ? BundleViewWithAvatar : DefaultBundleView);
    return true;
}

void RegularSpecialOfferSubWindow::ShowPhrase(const std::string& phrase) {
    if (!DialogBubbleRoot) return;
    DialogBubbleRoot->SetActive(!phrase.empty());
    if (!phrase.empty() && DialogText)
        DialogText->SetupText(
            LocaleController::Translate("Windows.SpecialOfferWindow.RegularOffer.Phrases." + phrase));
}

void RegularSpecialOfferSubWindow::ShowTimer(const SharedOffer& offer, bool onlyNow) {
    Zadodir::SetActive(DefaultTimerView, false);
    Zadodir::SetActive(OnlyNowTimerView, false);
    const Ref<SpecialOfferTimerView> timer = onlyNow ? OnlyNowTimerView : DefaultTimerView;
    if (offer->IsOneTimeOffer() || !UseTimer || !timer) return;
    _subscriptions.When(timer->OnTimeUpdate, this, &RegularSpecialOfferSubWindow::OnTimeUpdate);
    timer->Setup(offer);
}

// A payment that has begun in time may end: only this window would tell of its failure.
void RegularSpecialOfferSubWindow::OnTimeUpdate(const Ref<SpecialOfferTimerView>& timer) {
    if (timer->IsCounting() || !Window || Window->LoadingAnim->IsActiveSelf()) return;
    if (Window->Controller()->IsVisible()) Window->Controller()->Hide();
}

void RegularSpecialOfferSubWindow::DeInit() {
    BaseSpecialOfferSubWindow::DeInit();
    _subscriptions.End();
    for (const Ref<SpecialOfferTimerView>& timer : {DefaultTimerView, OnlyNowTimerView})
        if (timer) timer->DeInit();
}

}  // namespace Zadodir
