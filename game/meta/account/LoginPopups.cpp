/*
 * Decides when the player hears about a finished login or logout, and when the login promo takes
 * its turn. A successful upload makes LoginResultPopupHandler fire its trigger, and TryShow later
 * checks the conditions again before it acts. The flag behind LoginStateChanged in
 * PlayerStateController links the two steps and is cleared once the result was handled.
 */
#include "game/meta/account/LoginPopups.h"

#include "framework/events/EventManager.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/device/NetworkController.h"
#include "game/messages/AccountEvents.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/account/AuthManager.h"
#include "game/room/RoomLevelManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

static PlayerStateController& SavedState() {
    return GameState::Instance().Get<PlayerStateController>();
}

void LoginResultPopupHandler::Init() {
    EventManager::Subscribe<State_UploadResult>(this, &LoginResultPopupHandler::OnUploaded);
    EventManager::Subscribe<Scene_BeforeLoading>(this, &LoginResultPopupHandler::OnSceneStartedLoading);
}

void LoginResultPopupHandler::OnSceneStartedLoading(const Scene_BeforeLoading& e) {
    // Set again for every scene, so loading a scene other than the entry point lifts the block on
    // OnUploaded.
    _isReloading = e.NextScene.Type == SceneType::EntryPoint;
}
void LoginResultPopupHandler::OnUploaded(const State_UploadResult& e) {
    if (e.IsSuccess && ShouldShow() && !_isReloading) OnEventTrigger.Fire(this);
}

// If the account's progress replaced that of this device after this popup, the login gift would be lost.
bool LoginResultPopupHandler::ShouldShow() const {
    const CloudController& cloud = GameState::Instance().Get<CloudController>();
    // After a logout there is no account whose progress could still arrive, so that case counts as
    // settled at once.
    const bool isSettled = !cloud.IsSignedIn() || SavedState().HasSeen(cloud.UserId());
    return SavedState().LoginStateChanged() && isSettled && !SavedState().IsReplaceDue();
}

bool LoginResultPopupHandler::TryShow() {
    const Ref<RoomLevelManager> level = RoomLevelManager::Instance();
    const Ref<AuthManager> account = AuthManager::Instance();
    // Leaving here keeps the flag set, so the popup can still be shown at a later moment.
    if (!level || !account || TutorialActive() || !ShouldShow()) return false;
    // The three cases are a logout, a login whose reward was received before, and a login that
    // still has its reward to come. The last one opens no window here but lets the level grant the
    // reward.
    if (!GameState::Instance().Get<CloudController>().IsSignedIn())
        CommonWindowsHelper::TryShowLogoutResultWindow();
    else if (account->IsLoginRewardReceived())
        CommonWindowsHelper::TryShowLoginResultWindow();
    else
        level->GrantLoginReward();
    // From now on ShouldShow is false until the login state changes again, so one change isn't
    // reported twice.
    SavedState().SetLoginStateChanged(false);
    return true;
}

// Takes its turn among the popups without opening a window.
std::unique_ptr<PopupHandler> LoginPromoPopup() {
    const auto isDue = [](AuthManager& account) {
        const GameState& state = GameState::Instance();
        const Ref<BaseLevelManager> level = BaseLevelManager::Instance();
        // `level` is tested first because its CurrentLevelId is read at the end of the condition.
        return level && state.Get<NetworkController>().IsAvailable() && !account.IsLoggedIn() &&
               SavedState().ShouldShowLoginPopup(level->CurrentLevelId);
    };
    return std::make_unique<ManagerPopup<AuthManager>>(
        ManagerPopup<AuthManager>::Row{.Moments = PopupEventType::SceneOpen,
                                       .Severity = PopupSeverity::Low,
                                       .Priority = PopupPriority::LoginPromo,
                                       .IsDue = isDue,
                                       .Show = [](AuthManager&) { return true; }});
}

}  // namespace Zadodir
