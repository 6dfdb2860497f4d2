#include "game/meta/account/RateDialog.h"

#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/configs/Configs.h"
#include "game/core/device/NetworkController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/account/HelpshiftController.h"
#include "game/meta/account/RateDialogController.h"
#include "game/room/RoomWindowsHelper.h"
#include "game/ui/popups/PopupHandler.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

static RateDialogController& Rating() {
    return GameState::Instance().Get<RateDialogController>();
}

// ---- The variants

BaseRateDialogManager::BaseRateDialogManager() {
    if (Rating().IsEnabled() && !IsWindowDownloaded())
        CommonWindowsHelper::DownloadWindowBundle<RateWindow>();
}

std::unique_ptr<BaseRateDialogManager> BaseRateDialogManager::Create() {
    const bool isNative = Rating().IsNative();
    if (isNative && Configs::IsAndroid() && Configs::IsGoogle())
        return std::make_unique<GoogleRateDialogManager>();
    if (isNative && Configs::IsIos()) return std::make_unique<IosRateDialogManager>();
    return std::make_unique<RateDialogManager>();
}

bool BaseRateDialogManager::CanShowRateDialog() {
    return GameState::Instance().Get<NetworkController>().IsAvailable() && Rating().CanShowRateDialog();
}
bool BaseRateDialogManager::IsWindowDownloaded() {
    return CommonWindowsHelper::IsWindowDownloaded<RateWindow>();
}
bool BaseRateDialogManager::TryShowDefaultRateDialogWindow() {
    return IsWindowDownloaded() && RoomWindowsHelper::TryShowRateDialogWindow();
}

static bool OpenStoreReview() {
    Tarvik::Log::TraceError(GameLogTag::Manager, "iOS StoreReview not supported by the platform.");
    return false;
}
bool IosRateDialogManager::ShowRateDialog() {
    if (!CanShowRateDialog()) return false;
    OpenStoreReview();
    return TryShowDefaultRateDialogWindow();
}
void IosRateDialogManager::DebugShowRateDialog() {
    OpenStoreReview();
}

std::unique_ptr<PopupHandler> RateDialogPopup() {
    using Popup = ManagerPopup<BaseRateDialogManager>;
    return std::make_unique<Popup>(
        Popup::Row{.Moments = PopupEventType::SceneOpen,
                   .Severity = PopupSeverity::Low,
                   .Priority = PopupPriority::RateDialog,
                   .IsDue = [](BaseRateDialogManager&) { return BaseRateDialogManager::CanShowRateDialog(); },
                   .Show =
                       [](BaseRateDialogManager& rating) {
                           return rating.CanShowRateDialog() && rating.ShowRateDialog();
                       }});
}

// ---- The answers

static void Report(const char* rating) {
    Tarvik::EventManager::Fire(AnalyticsEvent{"rate_window", {{"native", false}, {"rating", rating}}, {}});
}
void BaseRateDialogManager::OnRatePressedAction() {
    Rating().OnRatePressed();
    Report("Rate");
}
void BaseRateDialogManager::OnDialogDeclinedAction() {
    Rating().OnDeclinePressed();
    Report("Close");
}
void BaseRateDialogManager::OnTechSupportPressed() {
    Rating().OnTechSupportPressed();
    HelpshiftController::ShowConversation();
    Report("Problem");
}

// ---- The window

void RateWindow::Describe(Engine::Fields<RateWindow>& f) {
    PARTS(f, RateButton, DeclineButton, TechSupportButton);
}

void RateWindow::Init() {
    RateButton->RemoveAllAndAddListener(
        {this, [this] { HideAndCall(&BaseRateDialogManager::OnRatePressedAction); }});
    DeclineButton->RemoveAllAndAddListener(
        {this, [this] { HideAndCall(&BaseRateDialogManager::OnDialogDeclinedAction); }});
    TechSupportButton->RemoveAllAndAddListener(
        {this, [this] { HideAndCall(&BaseRateDialogManager::OnTechSupportPressed); }});
}

void RateWindow::HideAndCall(void (*action)()) {
    Controller()->Hide();
    if (BaseRateDialogManager::Instance()) action();
}

}  // namespace Zadodir
