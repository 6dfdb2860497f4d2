#include "game/meta/shop/windows/ShopWindow.h"

#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Lines.h"
#include "engine/ui/ScrollView.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/configs/DefsController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/SpecialOffersSubManager.h"
#include "game/meta/shop/windows/BoosterShopItem.h"
#include "game/meta/shop/windows/ShopAdItems.h"
#include "game/meta/shop/windows/ShopItem.h"
#include "game/meta/shop/windows/SoftByHardCurrencyShopItem.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

static constexpr int Any = std::numeric_limits<int32_t>::max();

// ---- ShopAppearAnim ----------------------------------------------------------------------------------

void ShopAppearAnim::Play(Ref<Engine::Component> owner) {
    TweenHelper::ReplaceSequence(owner, _sequence);
    float start = 0;
    for (const Ref<Engine::Object>& part : _parts) {
        const auto look = part ? part->Get<Engine::CanvasGroup>() : nullptr;
        if (!look || !part->IsActive()) continue;
        look->SetAlpha(0);
        part->SetLocalScale({0.8f, 0.8f, 1});
        _sequence.Insert(start, FadeTo(look, 1, HolderAnimDuration));
        _sequence.Insert(start, ScaleTo(part, 1, HolderAnimDuration).Ease(Engine::Ease::OutBack));
        start += HolderAnimDuration / 2;
    }
}

void ShopAppearAnim::End() {
    TweenHelper::ResetSequence(_sequence);
    _parts.clear();
}

// ---- Both pages --------------------------------------------------------------------------------------

void ShopSubWindow::Describe(Engine::Fields<ShopSubWindow>& f) {
    f.Value("bundle", &ShopSubWindow::BundlePackFab).Required();
    f.Value("gems", &ShopSubWindow::HardCurrencyPackFab).Required();
    f.Value("coins", &ShopSubWindow::SoftCurrencyPackFab).Required();
    PARTS(f, ScrollRect, PacksContainer);
}

void ShopSubWindow::Init(ShopWindow& shopWindow) {
    _shopWindow = &shopWindow;
    Owner().SetActive(false);
}

void ShopSubWindow::DeInit() {
    DeactivateAllItems();
    _appearAnim.End();
    Owner().SetActive(false);
}

void ShopSubWindow::Show() {
    _appearAnim.End();
    DeactivateAllItems();
    Owner().SetActive(true);
    if (const auto purchases = PurchaseManager::Instance()) SetupItems(*purchases);
    ArrangePacks();
    ScrollRect->StopMoving();
    ScrollRect->SetNormalizedPosition({0, 0});
    _appearAnim.Play(this);
}

Engine::Vec2 ShopSubWindow::Room() const {
    return ScrollRect->Owner().Size() - Engine::Vec2{60, 76};
}
int ShopSubWindow::LineCount() const {
    return static_cast<int>(Room().Y / HardCurrencyPackFab->Owner().Size().Y);
}

static int ShownIn(const Engine::Object& parent) {
    return static_cast<int>(std::ranges::count_if(parent.Children(), &Engine::Object::IsActiveSelf));
}

// Cards may appear or disappear while the page is open, such as those for adverts.
void ShopSubWindow::Step() {
    if (ShownIn(*PacksContainer) != _arrangedPacks) ArrangePacks();
}

void ShopSubWindow::SetPackWidth(float width) {
    for (const auto& pack : PacksContainer->Children()) pack->SetSize({width, pack->Size().Y});
}

// Without bundles beside them, the packs may be enlarged and widened to fill more of the page.
void ShopSubWindow::ArrangePacks() {
    _arrangedPacks = ShownIn(*PacksContainer);
    const auto lines = PacksContainer->Get<Engine::Lines>();
    const float width = HardCurrencyPackFab->Owner().Size().X;
    SetPackWidth(width);
    const int columns = std::max((_arrangedPacks + LineCount() - 1) / LineCount(), 1);
    int best = (_arrangedPacks + columns - 1) / columns;
    float scale = 1;
    if (ShownIn(*ScrollRect->Content()) == 1) {
        const Engine::Vec2 room = Room();
        for (int count = 2; count <= LineCount(); ++count) {
            const Engine::Vec2 size = lines->SizeIn(count);
            const float fits = std::min(room.X / size.X, room.Y / size.Y);
            if (fits <= scale) continue;
            scale = fits;
            best = count;
        }
        const float spare = room.X / scale - lines->SizeIn(best).X;
        const int inLine = (_arrangedPacks + best - 1) / best;
        if (spare > 0 && inLine > 0)
            SetPackWidth(width + std::min(spare / static_cast<float>(inLine), MostSpare));
    }
    lines->SetCount(best);
    PacksContainer->SetLocalScale({scale, scale, 1});
}

void ShopSubWindow::DeactivateAllItems() {
    for (const Item& item : _cacheItems) {
        if (!item.Card) continue;
        item.Card->DeInit();  // also a hidden card, which `ShopAdItem` could show again
        item.Card->Owner().SetActive(false);
    }
}

template <class T>
T& ShopSubWindow::GetOrCreateItem(const Ref<T>& fab, const Ref<Engine::Object>& parent) {
    const auto isFree = [&](const Item& item) {
        return item.Fab == fab.Get() && item.Card && !item.Card->Owner().IsActiveSelf();
    };
    const auto found = std::ranges::find_if(_cacheItems, isFree);
    T& card = found != _cacheItems.end() ? *found->Card->template Get<T>() : CreateInstance(*fab, parent);
    if (found == _cacheItems.end()) _cacheItems.push_back({fab.Get(), &card});
    card.Owner().SetActive(true);
    card.Owner().SetSiblingIndex(parent->ChildCount());
    _appearAnim.Append(&card.Owner());
    return card;
}

ShopSubWindow::Purchases ShopSubWindow::GetSpecialOffersPurchases(const PurchaseManager& purchases) {
    Purchases all;
    const Ref<SpecialOffersSubManager> offers = purchases.SpecialOffersManager();
    if (!offers) return all;
    for (const SharedOffer& offer : offers->GetActiveSpecialOffers())
        std::ranges::move(offers->GetPurchasesForSpecialOffer(offer, false), std::back_inserter(all));
    return all;
}

bool ShopSubWindow::AppendBundle(const SharedPurchase& purchase, PlacementType placement) {
    const auto purchases = PurchaseManager::Instance();
    const SharedView view = purchases->GetViewForPurchase(purchase, placement);
    if (!view) return false;
    ShopBundleView& card = GetOrCreateItem(BundlePackFab, ScrollRect->Content());
    card.Owner().SetSize({card.Owner().Size().X, Room().Y});
    card.Init(purchase, view, nullptr);
    return true;
}

void ShopSubWindow::AppendBestBundles(const PurchaseManager& purchases, PlacementType placement,
                                      int32_t neededHard, int most) {
    for (const SharedPurchase& offer : GetSpecialOffersPurchases(purchases))
        most -= AppendBundle(offer, placement);
    if (most > 0)
        for (const SharedPurchase& bundle : purchases.GetBestBundles(neededHard, most, most))
            AppendBundle(bundle, PlacementType::Shop);
}

void ShopSubWindow::AppendPacks(const Purchases& packs, CurrencyType currency) {
    const auto purchases = PurchaseManager::Instance();
    const auto& fab = currency == CurrencyType::Hard ? HardCurrencyPackFab : SoftCurrencyPackFab;
    for (const SharedPurchase& pack : packs)
        if (const SharedView view = purchases->GetViewForPurchase(pack, PlacementType::Shop))
            GetOrCreateItem(fab, PacksContainer).Init(pack, view, nullptr);
}

// ---- The page with tabs ------------------------------------------------------------------------------

void ShopFilter::Describe(Engine::Fields<ShopFilter>& f) {
    f.Base<BaseTab>();
    f.Value("section", &ShopFilter::Section).Required();
}

void ShopFilter::Init(std::function<void(ShopFilter&)> onSelected) {
    _onSelected = std::move(onSelected);
    BaseTab::Init();
}

void ShopFilter::Select(bool force) {
    if (Selected && !force) return;
    BaseTab::Select(force);
    if (_onSelected) _onSelected(*this);
}

void ShopMainWindow::Describe(Engine::Fields<ShopMainWindow>& f) {
    f.Base<ShopSubWindow>();
    f.List("filters", &ShopMainWindow::Filters).Required();
    f.Value("chest", &ShopMainWindow::AdViewFab).Required();
    f.Value("booster", &ShopMainWindow::BoosterShopItemFab).Required();
    f.Value("coins_for_gems", &ShopMainWindow::SoftByHardCurrencyShopItemFab).Required();
}

void ShopMainWindow::Init(ShopWindow& shopWindow) {
    ShopSubWindow::Init(shopWindow);
    for (const Ref<ShopFilter>& filter : Filters)
        filter->Init([this](ShopFilter& selected) { OnSelectFilter(selected); });
}

void ShopMainWindow::DeInit() {
    ShopSubWindow::DeInit();
    for (const Ref<ShopFilter>& filter : Filters) filter->Unselect();
    _filtersAppearAnim.End();
}

void ShopMainWindow::Show() {
    SelectFilter(ShopSection::BestOffers);
    _filtersAppearAnim.End();
    for (const Ref<ShopFilter>& filter : Filters) _filtersAppearAnim.Append(&filter->Owner());
    _filtersAppearAnim.Play(this);
}

Ref<ShopAdView> ShopMainWindow::Chest() const {
    return PacksContainer->GetBelow<ShopAdView>();
}

void ShopMainWindow::SelectFilter(ShopSection section) {
    const auto found =
        std::ranges::find_if(Filters, [=](const auto& each) { return each->Section == section; });
    if (found != Filters.end()) (*found)->Select();
}
void ShopMainWindow::SelectFilter(CurrencyType currency) {
    SelectFilter(currency == CurrencyType::Soft   ? ShopSection::SoftCurrencies
                 : currency == CurrencyType::Hard ? ShopSection::HardCurrencies
                                                  : ShopSection::BestOffers);
}

void ShopMainWindow::OnSelectFilter(ShopFilter& filter) {
    for (const Ref<ShopFilter>& other : Filters)
        if (other.Get() != &filter) other->Unselect();
    _curSectionType = filter.Section;
    ShopSubWindow::Show();
}

void ShopMainWindow::SetupItems(PurchaseManager& purchases) {
    const DefsController& defs = GameState::Instance().Get<DefsController>();
    switch (_curSectionType) {
        case ShopSection::BestOffers:
            SetupBestOffers(purchases);
            break;
        case ShopSection::Bundles:
            for (const SharedPurchase& bundle : GetSpecialOffersPurchases(purchases))
                AppendBundle(bundle, PlacementType::Shop);
            for (const SharedPurchase& bundle : purchases.GetAllBundles())
                AppendBundle(bundle, PlacementType::Shop);
            break;
        case ShopSection::HardCurrencies:
            AppendPacks(purchases.GetCurrencyPacks(CurrencyType::Hard, 0, Any), CurrencyType::Hard);
            break;
        case ShopSection::Boosters:
            for (const BoosterInfo& booster : defs.AllBoosters())
                if (booster.BoosterPrice >= 1)
                    GetOrCreateItem(BoosterShopItemFab, PacksContainer)
                        .Init(
                            booster.Type, [this](BoosterType, bool isBought) { OnBuyFinish(isBought); }, true,
                            false);
            break;
        case ShopSection::SoftCurrencies:
            for (const SoftPackageInfo& package : defs.SoftPackages())
                GetOrCreateItem(SoftByHardCurrencyShopItemFab, PacksContainer)
                    .Init(package, [this](const SoftPackageInfo&, bool isBought) { OnBuyFinish(isBought); });
            AppendPacks(purchases.GetCurrencyPacks(CurrencyType::Soft, 0, Any), CurrencyType::Soft);
            break;
    }
    PacksContainer->SetSiblingIndex(SIZE_MAX);
}

void ShopMainWindow::SetupBestOffers(PurchaseManager& purchases) {
    AppendBestBundles(purchases, PlacementType::Shop, 0, BestBundleCount);
    const bool hasChest = ShopAdView::IsOffered();
    if (hasChest) GetOrCreateItem(AdViewFab, PacksContainer).Init();
    constexpr int Gems = 2;
    const int coins = hasChest ? 1 : 2;
    AppendPacks(purchases.GetBestCurrencyPacks(CurrencyType::Hard, 0, Gems, Gems), CurrencyType::Hard);
    AppendPacks(purchases.GetBestCurrencyPacks(CurrencyType::Soft, 0, coins, coins), CurrencyType::Soft);
}

void ShopMainWindow::OnBuyFinish(bool isComplete) {
    if (!isComplete) return SelectFilter(ShopSection::HardCurrencies);
    if (const auto purchases = PurchaseManager::Instance()) purchases->ShowPurchaseResultWindow();
}

// ---- The page for missing gems -----------------------------------------------------------------------

void ShopMomentOfNeedWindow::Describe(Engine::Fields<ShopMomentOfNeedWindow>& f) {
    f.Base<ShopSubWindow>();
    PARTS(f, MomentOfNeedText);
    f.Value("most_bundles", &ShopMomentOfNeedWindow::MaxBundleCount);
    f.Value("most_packs", &ShopMomentOfNeedWindow::MaxHardPackCount);
}

void ShopMomentOfNeedWindow::Init(ShopWindow& shopWindow) {
    ShopSubWindow::Init(shopWindow);
    _neededHardCount = shopWindow.RequiredHardCount();
    ShowMissing(_neededHardCount);
}

void ShopMomentOfNeedWindow::ShowMissing(int32_t gems) {
    const std::string amount =
        Engine::Format("<size=80%><nobr>{0}</size> {1} </nobr>", TextFormatHelper::Hard, gems);
    MomentOfNeedText->SetupText(LocaleController::TranslateFormat("Windows.ShopWindow.MomentOfNeed", amount));
}

void ShopMomentOfNeedWindow::SetupItems(PurchaseManager& purchases) {
    AppendBestBundles(purchases, PlacementType::MomentOfNeed, _neededHardCount, MaxBundleCount);
    Purchases packs = purchases.GetCurrencyPacks(CurrencyType::Hard, _neededHardCount, MaxHardPackCount);
    if (packs.empty()) {  // no pack has that many gems
        packs = purchases.GetCurrencyPacks(CurrencyType::Hard, 1, Any);
        const auto gems = [&](const SharedPurchase& pack) {
            return -purchases.GetRewardPackForPurchase(pack)->HardCurrencyCount();
        };
        std::ranges::stable_sort(packs, {}, gems);
        packs.resize(std::min<size_t>(packs.size(), MaxHardPackCount));
    }
    if (const SharedPurchase forAdvert = purchases.GetCurrencyAdPacks(CurrencyType::Hard))
        Tarvik::AddOnce(packs, forAdvert);
    AppendPacks(packs, CurrencyType::Hard);
    PacksContainer->SetSiblingIndex(SIZE_MAX);
}

// ---- The window --------------------------------------------------------------------------------------

void ShopWindow::Describe(Engine::Fields<ShopWindow>& f) {
    PARTS(f, MainPage, NeedPage, LoadingAnim);
}

void ShopWindow::Init(int32_t requiredHardCount) {
    _requiredHardCount = requiredHardCount;
    LoadingAnim->SetActive(GameState::Instance().Get<PurchasesController>().IsPaying());
    MainPage->Init(*this);
    NeedPage->Init(*this);
    requiredHardCount < 1 ? MainPage->Show() : NeedPage->Show();
    _subscriptions.When<Purchase_Started>(this, &ShopWindow::OnPurchaseStarted);
    _subscriptions.When<Purchase_Finished>(this, &ShopWindow::OnPurchaseFinished);
    _subscriptions.When<CurrencyChanged>(this, &ShopWindow::OnCurrencyChanged);
    BaseManagedWindow::Init();
    Tarvik::EventManager::Fire(AnalyticsEvent{"shop_open", {{"moment_of_need", requiredHardCount > 0}}, {}});
}

void ShopWindow::DeInitWindow() {
    MainPage->DeInit();
    NeedPage->DeInit();
    _requiredHardCount = 0;
}

void ShopWindow::ShowCurrency(CurrencyType currency) {
    NeedPage->DeInit();
    _requiredHardCount = 0;
    MainPage->SelectFilter(currency);
}

void ShopWindow::OnPurchaseFinished(const Purchase_Finished& e) {
    LoadingAnim->SetActive(false);
    if (_requiredHardCount > 0) Controller()->HideWhenSeen();
    if (const auto purchases = PurchaseManager::Instance()) purchases->ShowPurchaseEnd(e);
}

// Adverts bring a few gems each, until none are missing.
void ShopWindow::OnCurrencyChanged(const CurrencyChanged& e) {
    if (_requiredHardCount < 1 || e.Type != CurrencyType::Hard) return;
    _requiredHardCount -= e.ChangeAmount;
    _requiredHardCount > 0 ? NeedPage->ShowMissing(_requiredHardCount) : Controller()->HideWhenSeen();
}

void ShopWindow::UpdateUiState(bool isShown) {
    const Ref<UiManager> hud = UiManager::Instance();
    if (!isShown || !hud) return BaseManagedWindow::UpdateUiState(isShown);
    hud->ShowOnlyWallet();
}

}  // namespace Zadodir
