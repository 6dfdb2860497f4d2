#include "game/room/improvements/ImprovementManager.h"

#include "engine/core/Text.h"
#include "framework/events/EventManager.h"
#include "game/core/bundles/BundleController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/room/RoomWindowsHelper.h"
#include "game/room/improvements/ImprovementWindow.h"
#include "game/room/tasks/TasksConfig.h"

namespace Zadodir {

using Tarvik::EventManager;
using Tarvik::Log;

ImprovementManager::ImprovementManager(const std::string& restaurantName)
    : _restaurantName(restaurantName),
      _previews(Engine::ToLower(restaurantName) + "_improvements_spritesetup",
                restaurantName + "_ImprovementsSpriteSetup") {
    Name = "ImprovementManager: " + restaurantName;
    LoadImprovementSpriteSetup();
}

void ImprovementManager::LoadImprovementSpriteSetup() {
    const std::string bundle = Engine::ToLower(_restaurantName) + "_improvements_spritesetup";
    // A room whose items have a single look each needs no previews.
    if (!GameState::Instance().Get<BundleController>().HasBundle(bundle)) return;
    Engine::Ref<ImprovementManager> self = this;
    const auto keep = [self](const std::shared_ptr<const ImprovementSpriteSetup>& previews) {
        if (!self) return;
        self->_improvementSpriteSetup = previews;
        self->_previewsLoaded.Resolve();
    };
    const auto giveUp = [](const std::exception& failure) {
        Log::TraceErrorFormat(GameLogTag::Manager, "LoadImprovementSpriteSetup failed: {0}", failure.what());
    };
    _previews.Load().Then(keep).Catch(giveUp);
}

ImprovementController& ImprovementManager::Controller() {
    return GameState::Instance().Get<ImprovementController>();
}

// ---- Items and looks ---------------------------------------------------------------------------------

ImprovementManager::Info ImprovementManager::GetImprovementInfo(const std::string& name) const {
    for (const Info& info : GetImprovementsInfos())
        if (info->Equals(name)) return info;
    Log::TraceErrorFormat(Tarvik::LogTag::Configs, "Unable to find ImprovementsConfig for {0}", name);
    return nullptr;
}

ImprovementManager::Infos ImprovementManager::GetImprovementsByLocation(const std::string& location) const {
    Infos infos = GetImprovementsInfos();
    std::erase_if(infos, [&](const Info& info) { return info->LocationName != location; });
    return infos;
}

std::vector<std::string> ImprovementManager::GetImprovementsToHide() const {
    std::vector<std::string> names;
    for (const Info& info : GetImprovementsInfos())
        if (info->HideOnEnd) names.push_back(info->ImprovementName);
    return names;
}

std::shared_ptr<const Engine::Sprite> ImprovementManager::GetImprovementPreview(
    const ImprovementVariant& variant) const {
    return _improvementSpriteSetup
               ? _improvementSpriteSetup->GetImprovementPreview(variant.ImprovementName, variant.Name)
               : nullptr;
}

// ---- The player's choices ----------------------------------------------------------------------------

ImprovementRestaurantState* ImprovementManager::GetCurRestaurantState() const {
    return Controller().GetRestaurantState(_restaurantName);
}
const ImprovementItemState* ImprovementManager::GetImprovementState(const std::string& name) const {
    return Controller().GetImprovementState(_restaurantName, name);
}

void ImprovementManager::SetupImprovement(const std::string& name, const std::string& variant, bool isSave) {
    EventManager::Fire(Improvement_SetupImprovement{name, variant, isSave});
    if (isSave) SaveImprovement(name, variant);
}
void ImprovementManager::SaveImprovement(const std::string& name, const std::string& variant) {
    Controller().SetupImprovementState(_restaurantName, name, variant);
}

void ImprovementManager::ReturnImprovementToState(const std::string& improvementName) {
    if (const Info info = GetImprovementInfo(improvementName)) ReturnImprovementsToState({info});
}
void ImprovementManager::ReturnImprovementsToState(const Infos& improvements) {
    EventManager::Fire(Improvement_ReturnRoomItemsToState{false, improvements});
}
void ImprovementManager::TrySetDefaultForLocations(const Infos& improvements) {
    EventManager::Fire(RoomItems_Default{improvements});
}

bool ImprovementManager::IsPremiumImprovementBought(const ImprovementVariant& variant) const {
    return Controller().IsPremiumItemBought(_restaurantName, variant.ImprovementName, variant.Name);
}

bool ImprovementManager::TryBuyPremiumItem(const ImprovementVariant& variant, int32_t& insufficientCount) {
    insufficientCount = 0;
    const Engine::Ref<CurrencyManager> wallet = CurrencyManager::Instance();
    if (!wallet || IsPremiumImprovementBought(variant)) return false;
    {
        const UnsaveGroup together;
        if (!wallet->TrySpendCurrency(CurrencyType::Hard, variant.Price, insufficientCount, "decor"))
            return false;
        Controller().PurchasePremiumImprovement(_restaurantName, variant.ImprovementName, variant.Name);
    }
    EventManager::Fire(Improvement_PremiumPurchased{variant.ImprovementName, variant.Name, variant.Price});
    return true;
}

// ---- Windows -----------------------------------------------------------------------------------------

void ImprovementManager::ShowImprovementWindow(const std::shared_ptr<const TaskInfo>& task) {
    if (task->Type == TaskType::Improvement) RoomWindowsHelper::TryShowImprovementWindow(task);
}
bool ImprovementManager::CanShowImprovementWindow() const {
    return !WindowManager::Current().HasActiveWindow<ImprovementWindow>();
}
bool ImprovementManager::ShowImprovementWindow(const std::string& improvement) {
    if (!RoomWindowsHelper::TryShowImprovementWindow(improvement)) return false;
    EventManager::Fire(ScrollMoveToPointer{improvement, false});
    return true;
}
void ImprovementManager::ShowStartLevelWindow() {
    RoomWindowsHelper::Instance()->TryShowStartLevelWindow();
}

// ---- For the debug panel -----------------------------------------------------------------------------

void ImprovementManager::Cheat_ResetImprovementsProgress() {
    for (const Info& info : GetImprovementsInfos()) Cheat_ResetImprovementProgress(info->ImprovementName);
}
void ImprovementManager::Cheat_MaxImprovementsProgress() {
    for (const Info& info : GetImprovementsInfos())
        SetupImprovement(info->ImprovementName, "default_0", true);
}

}  // namespace Zadodir
