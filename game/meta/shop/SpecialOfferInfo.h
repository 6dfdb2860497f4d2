// Special offers as the catalogue lists them: what is sold for a while, to whom, when, and how that looks.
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

// One name in a list of them.
struct NameContainer {
    std::string Name;

    static void Describe(Engine::Fields<NameContainer>& f) { f.Value("name", &NameContainer::Name); }
};
using NameList = std::vector<NameContainer>;

struct BaseSpecialOfferInfo {
    virtual ~BaseSpecialOfferInfo() = default;

    std::string Name;  // by which everything about it is saved
    bool Disabled = false;
    Engine::DateTime StartTime, EndTime;  // unset: always, for ever
    NameList UserSegments;                // for whoever is in one of them; none for all

    static void Describe(Engine::Fields<BaseSpecialOfferInfo>& f);
};

// Reminders of an offer; Unknown for none.
struct SpecialOfferNotification {
    NotificationType StartedNotification = NotificationType::Unknown;
    NotificationType EndSoonNotification = NotificationType::Unknown;

    static void Describe(Engine::Fields<SpecialOfferNotification>& f);
};

// What an offer sells: a purchase, or the one of a group that fits what the player pays.
struct PurchaseLink {
    std::string GroupName, PurchaseName;
    int32_t TierOffset = 0;  // so many price tiers above the player's own

    static void Describe(Engine::Fields<PurchaseLink>& f);
};

struct SpecialOfferInfo : BaseSpecialOfferInfo {
    std::string View;            // the SpecialOfferViewInfo that shows it
    Tarvik::TimeDelta Duration;  // from when it is first shown; zero for no countdown
    int32_t Priority = 0;
    SpecialOfferShowWhen ShowWhen = SpecialOfferShowWhen::StartShow;
    Tarvik::TimeDelta Loop;  // so long after its end it may come again; zero for never
    int32_t MinPurchasesCount = 0;
    std::string PreviousName;       // an earlier offer, whose countdown it continues
    bool FirstStarterPack = false;  // whose show date segments ask for
    int32_t PurchasesLimit = 1;     // each time that it runs
    bool EndlessOffer = false;
    std::optional<SpecialOfferNotification> Notification;
    std::vector<PurchaseLink> PurchaseLinks;
    NameList BlockSpecialOffers;  // while one of these is active, this one isn't

    std::string WaveName;  // of the wave that it belongs to; empty for none. The catalogue sets it.

    // Without a countdown, and gone for good once it is refused.
    virtual bool IsOneTimeOffer() const;

    static void Describe(Engine::Fields<SpecialOfferInfo>& f);
};
using SharedOffer = std::shared_ptr<const SpecialOfferInfo>;

// Runs while an event does.
struct EventOfferInfo final : SpecialOfferInfo {
    EventType Event = EventType::Unknown;
    Tarvik::TimeDelta StartOffset, EndOffset;  // from the event's own start and end

    bool IsOneTimeOffer() const override { return false; }

    static void Describe(Engine::Fields<EventOfferInfo>& f);
};

// Offers that come one after another, in this order.
struct SpecialOffersWaveInfo final : BaseSpecialOfferInfo {
    int32_t DailyLimit = 0;      // of those that begin; 0 for no limit
    Tarvik::TimeDelta Interval;  // at least, between two beginnings
    std::vector<SpecialOfferInfo> SpecialOffers;

    static void Describe(Engine::Fields<SpecialOffersWaveInfo>& f);
};

struct SpecialOfferViewInfo {
    static constexpr const char* NoAdsPack = "noads_pack";  // has no window and no icon of an offer

    std::string Name;
    std::string Window, Icon;      // templates; empty for none
    std::string Title;             // of the texts' ids; empty: the offer's name
    std::string Decor, Character;  // the elements of the window that show
    std::string PhraseType;        // what the character says; empty for nothing
    bool WindowShowOnce = false;   // by itself
    bool OnlyNowTimer = false;

    static void Describe(Engine::Fields<SpecialOfferViewInfo>& f);
};

}  // namespace Zadodir
