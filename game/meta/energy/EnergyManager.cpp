#include "game/meta/energy/EnergyManager.h"

#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/messages/EconomyEvents.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Tarvik::EventManager;
using Tarvik::TimeDelta;

EnergyManager::EnergyManager()
    : _delivery({this, &EnergyManager::CheckEnergyDelivery}, 1),
      _endlessEnergy({this, &EnergyManager::CheckEndlessEnergy}, 1) {
    _delivery.Start();
    _endlessEnergy.Start();
}

EnergyController& EnergyManager::Controller() {
    return GameState::Instance().Get<EnergyController>();
}

// ---- Updates -----------------------------------------------------------------------------------------

void EnergyManager::CheckEnergyDelivery() {
    EnergyController& energy = Controller();
    if (energy.IsEndlessEnergy()) return;
    if (energy.IsCompleteDelivery()) {
        if (energy.IsMaxEnergy()) return;
        energy.StartDelivery();
    }
    EventManager::Fire(EnergyTick{energy.GetDeliveryTimeDelta()});
    energy.CompleteDelivery();
}

void EnergyManager::CheckEndlessEnergy() {
    if (Controller().IsCompleteEndlessEnergy()) return;
    const TimeDelta left = Controller().GetEndlessEnergyDelta();
    EventManager::Fire(EndlessEnergyTick{left});
    if (left.IsZero()) Controller().CompleteEndlessEnergy();
}

// ---- Packages ----------------------------------------------------------------------------------------

const EnergyPackageInfo* EnergyManager::GetEnergyPackage(const std::string& name) const {
    const auto& packages = GameState::Instance().Get<DefsController>().EnergyInfo().EnergyPackages;
    const auto found = std::ranges::find(packages, name, &EnergyPackageInfo::Name);
    if (found != packages.end()) return &*found;
    Tarvik::Log::TraceErrorFormat(GameLogTag::State, "EnergyPackage [{0}] not found", name);
    return nullptr;
}

static bool IsThere(const EnergyPackageInfo* package) {
    if (!package) Tarvik::Log::TraceError(GameLogTag::State, "EnergyPackage [{0}] is null");
    return package;
}

bool EnergyManager::CanBuyPackage(const EnergyPackageInfo* package, bool byAds) const {
    if (!IsThere(package)) return false;
    const Engine::Ref<CurrencyManager> wallet = CurrencyManager::Instance();
    return (package->Ads && byAds) || (wallet && wallet->IsEnough(CurrencyType::Hard, package->Price));
}

bool EnergyManager::TryBuyPackage(const EnergyPackageInfo* package, bool byAds) {
    if (!IsThere(package)) return false;
    const bool isForAdvert = package->Ads && byAds;
    int32_t missing = 0;
    {
        const UnsaveGroup together;
        const Engine::Ref<CurrencyManager> wallet = CurrencyManager::Instance();
        const bool isPaid =
            isForAdvert ||
            (wallet && wallet->TrySpendCurrency(CurrencyType::Hard, package->Price, missing, "energy"));
        if (isPaid) {
            Controller().AddEnergyAmount(package->EnergyAmount, true, false,
                                         isForAdvert ? 0 : package->Price);
            GameState::Instance().Save(true);
            return true;
        }
    }
    CommonWindowsHelper::TryShowShopMomentOfNeedWindow(CurrencyType::Hard, missing);
    return false;
}

void EnergyManager::ShowEnergyWindow(bool fromWindow) {
    CommonWindowsHelper::TryShowEnergyWindow();
    if (fromWindow) EventManager::Fire(EnergyDepleted{CurrentEnergy()});
}

}  // namespace Zadodir
