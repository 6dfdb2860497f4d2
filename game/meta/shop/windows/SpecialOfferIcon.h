// The icons of special offers in a room's HUD. A tap opens the offer's window.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/meta/shop/PurchasesConfig.h"
#include "game/ui/hud/BaseLayoutUI.h"

namespace Zadodir {

class ButtonWrapper;
class SpecialOfferTimerView;
struct Purchase_Finished;

// The icon of one offer. It is hidden until the offer's window has been open.
class SpecialOfferIcon final : public BaseLayoutElementUI {
public:
    Engine::Ref<ButtonWrapper> Button;             // default: the button on this object
    Engine::Ref<SpecialOfferTimerView> TimerView;  // default: the first timer on or below this object

    using BaseLayoutElementUI::Init;
    void Init(const SharedOffer& offer);
    void OpenWindow();
    void Show(bool force) override;
    void OnVisibleChanged() override;

    // The publisher's id of the purchase; empty if it has none.
    static std::string PayIdOf(const std::string& purchaseName);
    static void Describe(Engine::Fields<SpecialOfferIcon>& f);

private:
    bool IsOffered() const;
    void OnTimeBecomeAvailable();
    void OnTimeUpdate();
    void OnPurchaseFinished(const Purchase_Finished& e);
    void StopTimer();

    SharedOffer _specialOfferInfo;
    Tarvik::Subscriptions _subscriptions, _timerSubscriptions;
};

class SpecialOffersIconsScrollView final : public ScrollLayoutUI {
public:
    void Init() override;

    static void Describe(Engine::Fields<SpecialOffersIconsScrollView>& f) { f.Base<ScrollLayoutUI>(); }
    // The priority of the first entry of `offerInfos` whose `MinDuration` is reached; -1 if there is none.
    static int32_t GetPriority(Tarvik::TimeDelta duration, const std::vector<RoomOfferIconInfo>& offerInfos);

private:
    struct OfferTemplate {
        SharedOffer Offer;
        Engine::Ref<SpecialOfferIcon> Icon;
    };

    void OnTemplateLoaded(const SharedOffer& offer, const Engine::Ref<SpecialOfferIcon>& icon);
    void SpawnTemplates();

    std::vector<OfferTemplate> _offerTemplates;
};

}  // namespace Zadodir
