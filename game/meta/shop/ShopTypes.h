// Enumerations of the shop, such as the sizes of packs and the reasons why a purchase fails.
#pragma once

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM_AS(PackType, .LowerCase(), HardPack = 0, SoftPack = 1, Bundle = 2, Unknown = -1)
NAMED_ENUM_AS(PackSize, .LowerCase(), Small = 0, Medium = 1, Large = 2, Huge = 3, Unknown = -1)
NAMED_ENUM_AS(PlacementType, .LowerCase(), Shop = 0, MomentOfNeed = 1, SpecialOffer = 2, Unknown = -1)
NAMED_ENUM_AS(LabelType, .LowerCase(), Nothing = 0, Best = 1, Popular = 2, New = 3, LimitedOffer = 4,
              Unknown = -1)
NAMED_ENUM_AS(HeaderType, .LowerCase(), Orange = 0, Green = 1, Blue = 2, Unknown = -1)

NAMED_ENUM_AS(SpecialOfferShowWhen, .LowerCase(), StartShow = 0, Level = 1, Lose = 2, Interstitial = 3)
NAMED_ENUM_AS(EventType, .LowerCase().DefaultTo(Unknown).Empty(StarTournament), StarTournament = 0,
              StrikeEvent = 1, SubscribersEvent = 2, Tournaments = 3, Unknown = -1)

NAMED_ENUM(PurchaseFailReason, PurchasingUnavailable = 0, ExistingPurchasePending = 1, ProductUnavailable = 2,
           SignatureInvalid = 3, UserCancelled = 4, PaymentDeclined = 5, DuplicateTransaction = 6,
           PurchaseDeferred = 7, Unknown = 8)

}  // namespace Zadodir
