#include "game/meta/upgrades/windows/UpgradePopups.h"

#include "game/core/player/ProgressController.h"
#include "game/messages/SceneEvents.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/meta/upgrades/windows/RoomUpgradeButtons.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;

void UpgradeDeliveryPopupHandler::Init() {
    _subscriptions.When<Upgrade_DeliveryTick>(this, &UpgradeDeliveryPopupHandler::OnUpgradeDeliveryTick);
    _subscriptions.When<Scene_LoadCompleted_Post>(this, &UpgradeDeliveryPopupHandler::OnSceneOpen);
}
void UpgradeDeliveryPopupHandler::OnSceneOpen(const Scene_LoadCompleted_Post& e) {
    _sceneOpened = e.SceneType == SceneType::Room;
}

void UpgradeDeliveryPopupHandler::OnUpgradeDeliveryTick(const Upgrade_DeliveryTick& e) {
    if (!_sceneOpened || !e.TimeDelta.IsZero() || TutorialActive()) return;
    if (WindowManager::Exists() && WindowManager::Current().HasWindows()) return;
    const Ref<UpgradeDeliveryUI> widget = UiManager::FindUi<UpgradeDeliveryUI>();
    if (widget && widget->IsShown() && !widget->IsSequencePlaying()) OnEventTrigger.Fire(this);
}

bool UpgradeDeliveryPopupHandler::ShouldShow() const {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    return upgrades && upgrades->HasArrivals();
}

bool UpgradeDeliveryPopupHandler::TryShow() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades || TutorialActive()) return false;
    upgrades->ShowDeliveryUpgradesWindow();
    return true;
}

std::unique_ptr<PopupHandler> RecommendedUpgradePopup() {
    using Popup = ManagerPopup<UpgradeManager>;
    const auto isDue = [](UpgradeManager& upgrades) {
        Ref<TutorialsManager> tutorials = TutorialsManager::Instance();
        return upgrades.HasAnyPurchasableRecommendedUpgrades() && tutorials &&
               tutorials->IsShownTutorial("FirstUpgrade", ProgressController::FirstEpisode);
    };
    return std::make_unique<Popup>(
        Popup::Row{.Moments = PopupEventType::SceneOpen,
                   .Severity = PopupSeverity::Normal,
                   .Priority = PopupPriority::UpgradeRecommendation,
                   .IsDue = isDue,
                   .Show = [](UpgradeManager& upgrades) { return upgrades.ShowUpgradesWindow(); }});
}

}  // namespace Zadodir
