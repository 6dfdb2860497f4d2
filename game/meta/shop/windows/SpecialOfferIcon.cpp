#include "game/meta/shop/windows/SpecialOfferIcon.h"

#include "engine/ui/Layout.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/meta/shop/SpecialOffersSubManager.h"
#include "game/meta/shop/windows/SpecialOfferWindow.h"
#include "game/publisher/PayBridgeManager.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/room/RoomPopupProcessor.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Log;
using Tarvik::TimeDelta;

constexpr auto Offers = &PurchaseManager::SpecialOffersManager;
static TimeController& Clock() {
    return GameState::Instance().Get<TimeController>();
}

// ---- One offer ---------------------------------------------------------------------------------------

void SpecialOfferIcon::Describe(Engine::Fields<SpecialOfferIcon>& f) {
    f.Base<BaseUI>();
    f.Value("Button", &SpecialOfferIcon::Button);
    f.Value("TimerView", &SpecialOfferIcon::TimerView);
}

std::string SpecialOfferIcon::PayIdOf(const std::string& purchaseName) {
    const Ref<PayBridgeManager> payments = PayBridgeManager::Instance();
    const PayDataInfo* fee = payments ? payments->GetPayData(purchaseName) : nullptr;
    return fee ? std::to_string(fee->PayId) : "";
}

bool SpecialOfferIcon::IsOffered() const {
    return _specialOfferInfo && Clock().IsAvailable() && Offers() &&
           (!TimerView || TimerView->IsCounting()) && Offers()->SpecialOfferWasShown(_specialOfferInfo) &&
           Offers()->ShouldShowSpecialOffer(_specialOfferInfo, false);
}

void SpecialOfferIcon::Init(const SharedOffer& offer) {
    _specialOfferInfo = offer;
    if (!offer) {
        Log::TraceError(GameLogTag::Ui, "SpecialOfferUI.Init is null");
        return Hide(true);
    }
    if (!TimerView) TimerView = Owner().GetBelow<SpecialOfferTimerView>(Engine::Inactive::Include);
    if (TimerView) {
        _timerSubscriptions.When(TimerView->OnTimeUpdate, this, [this] { OnTimeUpdate(); });
        TimerView->Setup(offer);
    }
    if (!Button) Button = Get<ButtonWrapper>();
    Button->RemoveAllAndAddListener({this, &SpecialOfferIcon::OpenWindow});
    _subscriptions.When<Purchase_Finished>(this, &SpecialOfferIcon::OnPurchaseFinished);
    if (IsOffered()) return Show(true);
    if (!Clock().IsAvailable())
        _subscriptions.When(Clock().OnBecomeAvailable, this, &SpecialOfferIcon::OnTimeBecomeAvailable);
    Hide(true);
}

void SpecialOfferIcon::Show(bool force) {
    if (!IsOffered()) return Hide(force);
    Owner().SetActive(true);
    BaseLayoutElementUI::Show(force);
}
void SpecialOfferIcon::OnVisibleChanged() {
    BaseLayoutElementUI::OnVisibleChanged();
    Owner().SetActive(IsShown());
}

void SpecialOfferIcon::OnTimeBecomeAvailable() {
    if (TimerView) TimerView->Setup(_specialOfferInfo);
    if (!IsOffered()) return Hide(false);
    const bool isBusy = WindowManager::Current().HasWindows() || PopupHandler::TutorialActive() ||
                        RoomPopupProcessor::IsRoomChanging();
    if (!isBusy) Show(false);
}

void SpecialOfferIcon::OnTimeUpdate() {
    if (IsShown() && !IsOffered()) Hide(false);
}

void SpecialOfferIcon::OnPurchaseFinished(const Purchase_Finished& e) {
    if (!e.Result || !e.SpecialOfferInfo || e.SpecialOfferInfo->Name != _specialOfferInfo->Name) return;
    Hide(false);
    StopTimer();
}

void SpecialOfferIcon::StopTimer() {
    _timerSubscriptions.End();
    if (TimerView) TimerView->DeInit();
}

void SpecialOfferIcon::OpenWindow() {
    const auto tell = [](const std::string& purchaseName) {
        const std::string payId = PayIdOf(purchaseName);
        TellPublisher("self_button_click", {{"gift_icon_click", payId}});
        Log::Trace(GameLogTag::Ui, "gift_icon_click: " + payId);
    };
    if (!_specialOfferInfo->PreviousName.empty())
        tell(_specialOfferInfo->PreviousName);
    else
        for (const PurchaseLink& link : _specialOfferInfo->PurchaseLinks) tell(link.PurchaseName);
    if (Offers()) Offers()->ShowSpecialOfferWindow(_specialOfferInfo, false);
}

// ---- SpecialOffersIconsScrollView --------------------------------------------------------------------

void SpecialOffersIconsScrollView::Init() {
    ScrollLayoutUI::Init();
    const Ref<SpecialOffersSubManager> offers = Offers();
    if (!offers) return;
    std::vector<Engine::Promise<>> loads;
    for (const SharedOffer& offer : offers->GetActiveSpecialOffers()) {
        if (const auto view = offers->TryGetSpecialOfferView(offer); view && view->Icon.empty()) continue;
        const auto keep = [self = Ref<SpecialOffersIconsScrollView>(this),
                           offer](const Ref<SpecialOfferIcon>& icon) {
            if (self) self->OnTemplateLoaded(offer, icon);
        };
        loads.push_back(offers->GetOrLoadSpecialOfferIconTemplate(offer).Then(keep));
    }
    Engine::All(loads).Then([self = Ref<SpecialOffersIconsScrollView>(this)] {
        if (self) self->SpawnTemplates();
    });
}

void SpecialOffersIconsScrollView::OnTemplateLoaded(const SharedOffer& offer,
                                                    const Ref<SpecialOfferIcon>& icon) {
    if (!icon)
        return Log::TraceErrorFormat(
            GameLogTag::Ui, "SpecialOffersIconsScrollView.Init: Icon for offer '{0}' is null", offer->Name);
    if (offer->View != SpecialOfferViewInfo::NoAdsPack) _offerTemplates.push_back({offer, icon});
}

int32_t SpecialOffersIconsScrollView::GetPriority(TimeDelta duration,
                                                  const std::vector<RoomOfferIconInfo>& offerInfos) {
    const auto band = std::ranges::find_if(
        offerInfos, [&](const RoomOfferIconInfo& info) { return duration >= info.MinDuration; });
    return band == offerInfos.end() ? -1 : band->Priority;
}

void SpecialOffersIconsScrollView::SpawnTemplates() {
    const Ref<SpecialOffersSubManager> offers = Offers();
    if (!offers) return;
    const auto defs = GameState::Instance().Get<DefsController>().Config();
    struct OfferIconSortInfo {
        Ref<SpecialOfferIcon> Icon;
        std::tuple<int32_t, bool, TimeDelta> Rank;
    };
    std::vector<OfferIconSortInfo> icons;
    for (const OfferTemplate& each : std::exchange(_offerTemplates, {})) {
        const auto view = offers->TryGetSpecialOfferView(each.Offer);
        if (!each.Icon || !view) continue;
        SpecialOfferIcon& icon = CreateInstance(*each.Icon, &Layout->Owner());
        icon.AttachTo(*this);
        icon.Init(each.Offer);
        const TimeDelta left = offers->GetSpecialOfferRemainingTime(each.Offer);
        icons.push_back(
            {&icon,
             {GetPriority(left, defs->RoomIconsScrollInfo.OfferIconInfos), view->WindowShowOnce, left}});
    }
    std::ranges::stable_sort(icons, std::greater(), &OfferIconSortInfo::Rank);
    for (const OfferIconSortInfo& each : icons) each.Icon->Owner().SetSiblingIndex(SIZE_MAX);
    UpdateLayout();
}

}  // namespace Zadodir
