// Events for the start and end of purchases, for prices that become known, and for watched adverts.
#pragma once

#include <memory>
#include <string>

#include "engine/platform/Json.h"

namespace Zadodir {

enum class AdType : int32_t;
enum class PurchaseFailReason : int32_t;
struct PurchaseInfo;
struct SpecialOfferInfo;

struct Purchase_Started {
    std::string PurchaseName;
    std::string ProductId;
};
struct Purchase_Finished {
    std::shared_ptr<const PurchaseInfo> Product;  // null for a product that the shop doesn't have
    bool Result;
    PurchaseFailReason FailReason;  // has no meaning after a success
    std::shared_ptr<const Zadodir::SpecialOfferInfo> SpecialOfferInfo;
};

struct Prices_Changed {};  // the prices of the shop's products are known now

struct AdvertisementWatched {
    std::string Source;  // the name of the advert's placement; may be empty
    AdType PlacementType;
    Engine::Json ImpressionData;
    bool IsInternal;  // true for the house's own adverts and for those that the publisher shows
};
struct AdChestRewardReceived {};  // the advert for a chest has ended

}  // namespace Zadodir
