#include "game/core/player/CurrencyController.h"

#include <limits>

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "framework/events/EventManager.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/state/GameState.h"
#include "game/messages/EconomyEvents.h"
#include "game/publisher/PublisherStatistics.h"

namespace Zadodir {

void CurrencyControllerState::Describe(Engine::Fields<CurrencyControllerState>& f) {
    f.Base<BaseState>();
    f.Value("Currencies", &CurrencyControllerState::Currencies);
}

int32_t CurrencyController::GetCurrencyValue(CurrencyType type) const {
    const int32_t* value = State->Currencies.Find(type);
    return value ? *value : 0;
}

void CurrencyController::AddCurrency(CurrencyType type, int32_t value, std::string_view source) {
    Change(type, int64_t{GetCurrencyValue(type)} + value, value, true, source);
}
void CurrencyController::SpendCurrency(CurrencyType type, int32_t value, std::string_view sink) {
    Change(type, int64_t{GetCurrencyValue(type)} - value, value, false, sink);
}

// The reason that the publisher's statistics give for a change of the wallet.
static std::string ReasonOf(bool adds, std::string_view tag) {
    if (adds)
        return tag == "shop" || tag == "shop_spend" ? "get_ad" : tag == "decor" ? "get_room" : "get_level";
    return tag == "boost" || tag == "decor" ? "cost_booster"
           : tag == "energy"                ? "cost_energy"
                                            : "cost_upgrade";
}

void CurrencyController::Change(CurrencyType type, int64_t after, int32_t asked, bool adds,
                                std::string_view tag) {
    if (type == CurrencyType::Unknown) return;
    int32_t before = GetCurrencyValue(type);
    auto kept = static_cast<int32_t>(std::clamp<int64_t>(after, 0, std::numeric_limits<int32_t>::max()));
    State->Currencies.Set(type, kept);
    // Medals don't count, as the game itself takes them away at the end of their event.
    if (kept < before && type != CurrencyType::Prestige) Owner().Get<PlayerStateController>().CountDeed();

    const bool inShop = tag == "shop" || tag == "shop_spend";
    if (adds) Engine::Console::Log(Engine::Format("{0} AddCurrency {1}", inShop ? "3" : "2", tag));
    TokenChange{.Token = type == CurrencyType::Hard ? TokenChange::Token::Hard : TokenChange::Token::Soft,
                .Before = before,
                .Change = asked,
                .After = kept,
                .IsGain = adds,
                .Reason = ReasonOf(adds, tag),
                .InShop = inShop}
        .Send();
    Owner().Save(true);
    Tarvik::EventManager::Fire(CurrencyChanged{type, kept, adds ? asked : -asked, std::string(tag)});
}

}  // namespace Zadodir
