#include "game/core/player/CurrencyManager.h"

#include "engine/core/Text.h"
#include "framework/events/EventManager.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/state/GameState.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

static CurrencyController& Wallet() {
    return GameState::Instance().Get<CurrencyController>();
}

std::string CurrencyPrice::ToString() const {
    return Engine::Format("soft: {0}, hard: {1}", PriceSoft, PriceHard);
}

int32_t CurrencyManager::GetCurrencyValue(CurrencyType type) const {
    return Wallet().GetCurrencyValue(type);
}

int32_t CurrencyManager::GetCurrencyCountToBuy(CurrencyType type, int32_t price) const {
    return std::max(price - GetCurrencyValue(type), 0);
}

bool CurrencyManager::TrySpendCurrency(CurrencyType type, int32_t count, int32_t& insufficientCount,
                                       std::string_view sink) {
    insufficientCount = GetCurrencyCountToBuy(type, count);
    if (insufficientCount > 0) return false;
    Wallet().SpendCurrency(type, count, sink);
    return true;
}

void CurrencyManager::AddCurrency(CurrencyType type, int32_t count, std::string_view source) {
    Wallet().AddCurrency(type, count, source);
}

float CurrencyManager::HardToSoftConvertCoef() const {
    return GameState::Instance().Get<DefsController>().CommonInfo().SoftToHardCoef;
}

int32_t CurrencyManager::ConvertSoftToHard(int32_t softValue) const {
    return static_cast<int32_t>(std::ceil(HardToSoftConvertCoef() * static_cast<float>(softValue)));
}

CurrencyPrice CurrencyManager::GetConvertedCurrencyPrice(const CurrencyPrice& price) const {
    int32_t missing = GetCurrencyCountToBuy(CurrencyType::Soft, price.PriceSoft);
    if (missing == 0) return price;
    return {GetCurrencyValue(CurrencyType::Soft), price.PriceHard + ConvertSoftToHard(missing)};
}

bool CurrencyManager::TryBuySoftCurrency(const SoftPackageInfo& package) {
    const UnsaveGroup together;
    int32_t missing;
    if (!TrySpendCurrency(CurrencyType::Hard, package.Price, missing, "shop_spend")) return false;
    Tarvik::EventManager::Fire(AnalyticsHelper::SoftPurchased(package));
    AddCurrency(CurrencyType::Soft, package.Amount, "shop");
    return true;
}

void CurrencyManager::ShowCurrencyStoreWindow(CurrencyType type, int32_t requiredCount) {
    CommonWindowsHelper::TryShowShopMomentOfNeedWindow(type, requiredCount);
}

}  // namespace Zadodir
