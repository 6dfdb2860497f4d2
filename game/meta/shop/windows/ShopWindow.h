// The shop: a main page with tabs, and a page that opens when the player lacks gems for a price.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/GameComponent.h"
#include "game/meta/shop/PurchasesConfig.h"
#include "game/ui/controls/BaseTab.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class ScrollView;
}

namespace Zadodir {

class BaseShopItem;
class BoosterShopItem;
class PurchaseManager;
class ShopAdView;
class ShopBundleView;
class ShopCurrencyPackView;
class ShopWindow;
class SoftByHardCurrencyShopItem;
class TextWrapper;
struct CurrencyChanged;
struct Purchase_Finished;

class ShopAppearAnim {
public:
    void Append(const Engine::Ref<Engine::Object>& part) { _parts.push_back(part); }
    static constexpr float HolderAnimDuration = 0.25f;

    void Play(Engine::Ref<Engine::Component> owner);
    void End();  // completes the animation and forgets its parts

private:
    std::vector<Engine::Ref<Engine::Object>> _parts;
    Engine::OwnedSequence _sequence;
};

// A page of the shop with bundles and small cards.
class ShopSubWindow : public GameComponent {
public:
    Engine::Ref<ShopBundleView> BundlePackFab;
    Engine::Ref<ShopCurrencyPackView> HardCurrencyPackFab, SoftCurrencyPackFab;
    Engine::Ref<Engine::ScrollView> ScrollRect;
    Engine::Ref<Engine::Object> PacksContainer;

    virtual void Init(ShopWindow& shopWindow);
    virtual void DeInit();
    void Show() override;
    void Step() override;

    static void Describe(Engine::Fields<ShopSubWindow>& f);

protected:
    using Purchases = std::vector<SharedPurchase>;

    virtual void SetupItems(PurchaseManager& purchases) = 0;

    static Purchases GetSpecialOffersPurchases(const PurchaseManager& purchases);
    // False if the purchase has no view for `placement`.
    bool AppendBundle(const SharedPurchase& purchase, PlacementType placement);
    // Special offers are appended even beyond `most`, other bundles only up to it.
    void AppendBestBundles(const PurchaseManager& purchases, PlacementType placement, int32_t neededHard,
                           int most);
    void AppendPacks(const Purchases& packs, CurrencyType currency);
    int LineCount() const;  // how many packs fit one above the other
    template <class T>
    T& GetOrCreateItem(const Engine::Ref<T>& fab, const Engine::Ref<Engine::Object>& parent);

    Engine::Ref<Zadodir::ShopWindow> _shopWindow;
    ShopAppearAnim _appearAnim;

private:
    struct Item {
        const Engine::Component* Fab;
        Engine::Ref<BaseShopItem> Card;
    };

    void DeactivateAllItems();
    static constexpr float MostSpare = 180;  // the most that `ArrangePacks` adds to the width of a pack

    void ArrangePacks();
    void SetPackWidth(float width);
    Engine::Vec2 Room() const;

    std::vector<Item> _cacheItems;
    int _arrangedPacks = 0;
};

NAMED_ENUM(ShopSection, BestOffers = 0, Bundles = 1, HardCurrencies = 2, Boosters = 3, SoftCurrencies = 4)

class ShopFilter final : public BaseTab {
public:
    using SectionType = ShopSection;

    SectionType Section = SectionType::BestOffers;

    void Init(std::function<void(ShopFilter&)> onSelected);
    void Select(bool force = false) override;

    static void Describe(Engine::Fields<ShopFilter>& f);

private:
    std::function<void(ShopFilter&)> _onSelected;
};

class ShopMainWindow final : public ShopSubWindow {
public:
    static constexpr int BestBundleCount = 2;

    std::vector<Engine::Ref<ShopFilter>> Filters;
    Engine::Ref<ShopAdView> AdViewFab;
    Engine::Ref<BoosterShopItem> BoosterShopItemFab;
    Engine::Ref<SoftByHardCurrencyShopItem> SoftByHardCurrencyShopItemFab;

    Engine::Ref<ShopAdView> Chest() const;
    void SelectFilter(ShopFilter::SectionType section);
    void SelectFilter(CurrencyType currency);

    void Init(ShopWindow& shopWindow) override;
    void DeInit() override;
    void Show() override;

    static void Describe(Engine::Fields<ShopMainWindow>& f);

private:
    void SetupItems(PurchaseManager& purchases) override;
    void SetupBestOffers(PurchaseManager& purchases);
    void OnSelectFilter(ShopFilter& filter);
    void OnBuyFinish(bool isComplete);

    ShopFilter::SectionType _curSectionType = ShopFilter::SectionType::BestOffers;
    ShopAppearAnim _filtersAppearAnim;
};

class ShopMomentOfNeedWindow final : public ShopSubWindow {
public:
    Engine::Ref<TextWrapper> MomentOfNeedText;
    int32_t MaxBundleCount = 2, MaxHardPackCount = 2;

    void Init(ShopWindow& shopWindow) override;
    void ShowMissing(int32_t gems);

    static void Describe(Engine::Fields<ShopMomentOfNeedWindow>& f);

private:
    void SetupItems(PurchaseManager& purchases) override;

    int32_t _neededHardCount = 0;
};

class ShopWindow final : public BaseManagedWindow {
public:
    Engine::Ref<ShopMainWindow> MainPage;
    Engine::Ref<ShopMomentOfNeedWindow> NeedPage;
    Engine::Ref<Engine::Object> LoadingAnim;  // shown during a payment

    int32_t RequiredHardCount() const { return _requiredHardCount; }

    void Init() override { Init(0); }
    // Opens the page for this count of missing gems; 0 or less opens the main page.
    void Init(int32_t requiredHardCount);
    void ShowCurrency(CurrencyType currency);  // shows the main page with the currency's section

    void UpdateUiState(bool isShown) override;
    void InitWindow() override {}
    void DeInitWindow() override;

    static void Describe(Engine::Fields<ShopWindow>& f);

private:
    void OnPurchaseStarted() { LoadingAnim->SetActive(true); }
    void OnPurchaseFinished(const Purchase_Finished& e);
    void OnCurrencyChanged(const CurrencyChanged& e);

    int32_t _requiredHardCount = 0;
};

}  // namespace Zadodir
