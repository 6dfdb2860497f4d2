// What happens to purchases and adverts.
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
    std::shared_ptr<const PurchaseInfo> Product;  // none when the shop doesn't know it
    bool Result;
    PurchaseFailReason FailReason;                                      // means nothing after a success
    std::shared_ptr<const Zadodir::SpecialOfferInfo> SpecialOfferInfo;  // through which it was bought
};

struct Prices_Changed {};  // somebody knows now what the shop's products cost

struct AdvertisementWatched {
    std::string Source;  // the placement
    AdType PlacementType;
    Engine::Json ImpressionData;
    bool IsInternal;  // one of the house's own
};
struct AdChestRewardReceived {};  // the chest's advert has ended, with a reward or without

}  // namespace Zadodir
