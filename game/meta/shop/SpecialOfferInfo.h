// Special offers as the shop's catalogue (`PurchasesConfig`) describes them.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"
#include "engine/data/Type.h"
#include "framework/utils/TimeDelta.h"
#include "game/meta/notifications/NotificationType.h"
#include "game/meta/shop/ShopTypes.h"

namespace Zadodir {

struct NameContainer {
    std::string Name;

    static void Describe(Engine::Fields<NameContainer>& f) { f.Value("name", &NameContainer::Name); }
};
using NameList = std::vector<NameContainer>;

struct BaseSpecialOfferInfo {
    virtual ~BaseSpecialOfferInfo() = default;

    std::string Name;  // the player's save refers to offers and waves by this name
    bool Disabled = false;
    Engine::DateTime StartTime, EndTime;  // unset: without a limit, or with that of the offer's event
    NameList UserSegments;                // names of `UserSegmentInfo`s

    static void Describe(Engine::Fields<BaseSpecialOfferInfo>& f);
};

struct SpecialOfferNotification {
    NotificationType StartedNotification = NotificationType::Unknown;
    NotificationType EndSoonNotification = NotificationType::Unknown;

    static void Describe(Engine::Fields<SpecialOfferNotification>& f);
};

// One purchase in an offer: either a certain one, or the one from a group that fits the player's earlier
// payments.
struct PurchaseLink {
    std::string GroupName, PurchaseName;
    int32_t TierOffset = 0;  // added to the player's own price tier

    static void Describe(Engine::Fields<PurchaseLink>& f);
};

struct SpecialOfferInfo : BaseSpecialOfferInfo {
    std::string View;            // the name of the `SpecialOfferViewInfo`
    Tarvik::TimeDelta Duration;  // counted from the date when the offer was shown
    int32_t Priority = 0;
    SpecialOfferShowWhen ShowWhen = SpecialOfferShowWhen::StartShow;
    Tarvik::TimeDelta Loop;  // the pause after which an ended offer is repeated
    int32_t MinPurchasesCount = 0;
    std::string PreviousName;       // an earlier offer, whose show date counts until this offer has its own
    bool FirstStarterPack = false;  // segments can refer to the date when this offer was shown
    int32_t PurchasesLimit = 1;     // the purchases allowed each time the offer runs
    bool EndlessOffer = false;
    std::optional<SpecialOfferNotification> Notification;
    std::vector<PurchaseLink> PurchaseLinks;
    NameList BlockSpecialOffers;  // the offer isn't active while one of these is

    std::string WaveName;  // the name of the offer's wave, set by the catalogue; empty: none

    // True for an offer that the player can't open again later.
    virtual bool IsOneTimeOffer() const;

    static void Describe(Engine::Fields<SpecialOfferInfo>& f);
};
using SharedOffer = std::shared_ptr<const SpecialOfferInfo>;

struct EventOfferInfo final : SpecialOfferInfo {
    EventType Event = EventType::Unknown;
    Tarvik::TimeDelta StartOffset, EndOffset;  // added to the event's start and end

    bool IsOneTimeOffer() const override { return false; }

    static void Describe(Engine::Fields<EventOfferInfo>& f);
};

// Offers that start one after another, in the order of `SpecialOffers`.
struct SpecialOffersWaveInfo final : BaseSpecialOfferInfo {
    int32_t DailyLimit = 0;      // the most offers that start in a day; 0: without limit
    Tarvik::TimeDelta Interval;  // the shortest time between the starts of two offers
    std::vector<SpecialOfferInfo> SpecialOffers;

    static void Describe(Engine::Fields<SpecialOffersWaveInfo>& f);
};

struct SpecialOfferViewInfo {
    // Offers with this view have no window and no icon.
    static constexpr const char* NoAdsPack = "noads_pack";

    std::string Name;
    std::string Window, Icon;      // the names of templates; empty: none
    std::string Title;             // the last part of the title's text id; empty: the offer's name
    std::string Decor, Character;  // names of the `RegularSpecialOfferWindowElement`s to show
    std::string PhraseType;        // the last part of the phrase's text id; empty: no phrase
    bool WindowShowOnce = false;   // once the offer was shown, its window doesn't open by itself any more
    bool OnlyNowTimer = false;

    static void Describe(Engine::Fields<SpecialOfferViewInfo>& f);
};

}  // namespace Zadodir
