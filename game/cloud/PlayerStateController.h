// Keeps a copy of the player's progress in the cloud. If another device's copy there has come further, it
// replaces the current progress.
#pragma once

#include "game/cloud/CloudPlayerStateController.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct LevelId;
struct Login_LoggedIn;
struct Login_LoggedOut;

class PlayerStateControllerState final : public BaseState {
public:
    using Counts = Engine::OrderedMap<std::string, int32_t>;  // by device

    // The latest version of the progress in the cloud that this device has written or loaded, and the player
    // to whom it belonged.
    int32_t LastUpdatedVersion = -1;
    std::string LastUpdatedProfile;
    // How often the player has done something on each device. Of two copies of the progress, the one with the
    // higher numbers was played on from the other.
    Counts Deeds;
    Counts Chosen;       // the same for a name, a look or a guest
    std::string Device;  // this device's key in both; empty until the player has done something
    bool LoginRewardReceived = false;
    bool LoginStateChanged = false;  // the player has logged in or out and was not told yet

    static void Describe(Engine::Fields<PlayerStateControllerState>& f);
};

class PlayerStateControllerLocalState final : public BaseState {
public:
    std::vector<std::string> LoginPopupShownRestaurants;

    static void Describe(Engine::Fields<PlayerStateControllerLocalState>& f);
};

class PlayerStateController final
    : public StateControllerOf<PlayerStateControllerState, PlayerStateControllerLocalState> {
public:
    static constexpr float LongestUpload = 60;  // seconds until an upload counts as failed

    using StateControllerOf::StateControllerOf;

    int32_t LastUpdatedVersion() const { return State->LastUpdatedVersion; }
    // Whether this profile was the last one with which the device exchanged progress.
    bool HasSeen(const std::string& profileId) const { return State->LastUpdatedProfile == profileId; }
    bool LoginRewardReceived() const { return State->LoginRewardReceived; }
    void SetLoginRewardReceived(bool received) { Set(State->LoginRewardReceived, received); }
    bool LoginStateChanged() const { return State->LoginStateChanged; }
    void SetLoginStateChanged(bool changed) { Set(State->LoginStateChanged, changed); }

    // Called when the player ends a level, spends something, completes a task or opens a restaurant, before
    // that is saved. What happens by itself doesn't count: a device that is only started must not win over
    // one that was played on.
    void CountDeed() { Count(State->Deeds); }
    // Called when the player chooses something that costs nothing. Such choices tell two copies apart only if
    // nothing else does.
    void CountChoice() { Count(State->Chosen); }

    bool IsAllowedByTime();  // must be true for an upload that isn't important
    bool IsInProgress() const;
    bool IsReplaceDue() const;  // another device's progress is due to replace the current one
    // If `document` is a changed copy of another device's progress, `theirVersion` is the version of that
    // copy in the cloud.
    Engine::Promise<StateUploadResult> Upload(const std::shared_ptr<const StateData>& document,
                                              bool important, bool forceReplace,
                                              std::optional<int32_t> theirVersion = {});
    // Uploads the progress. If another device has come further, its copy stays in the cloud and only gets
    // this device's purchases.
    Engine::Promise<> UploadBeforeLogout();
    // Called at a logout. The progress is reset later, even if the game is killed before that.
    void PrepareReset();
    static bool IsResetDue();  // after `PrepareReset`: rewards granted now would be lost
    void ResetRemoteState();   // replaces the cloud's copy with an empty one
    // May reload the whole game state and destroy this controller.
    void TryHandleStateResult();

    bool ShouldShowLoginPopup(const LevelId& currentLevel) const;
    void OnLoginPopupShown(const std::string& restaurant);

    void Init() override;
    void Reset() override;

private:
    void Set(bool& flag, bool value);
    void HandleLogin(const Login_LoggedIn& e);
    void HandleLogout(const Login_LoggedOut& e);

    std::string UserId() const;
    bool IsWaiting() const { return _lastResult && _lastResult->IsPending(); }
    bool EnsureStateController();
    bool CanUpload();
    void DropUpload();
    Engine::Task Run(std::shared_ptr<const StateData> document, bool important, bool forceReplace,
                     std::optional<int32_t> theirVersion);
    Engine::Task UploadAll(Engine::Promise<> uploaded);
    Engine::Task FinishUpload();
    Engine::Task UploadOwnProgress(StateUploadResult& sent);
    Engine::Task UploadPaidGoods(StateUploadResult theirs);
    void OnUploaded(const StateUploadResult& result);
    void OnUploadFailed(const std::exception_ptr& failure);
    void GiveUp();

    void Count(PlayerStateControllerState::Counts& counts);
    StateData Present() const;  // refers to the game's records, which may change
    StateCompareResult SettleConflict(const StateData& remoteState);
    void ReplaceState(const StateUploadResult& result);
    void ResetState();
    static void RequireUpdate();

    Engine::Owned<CloudPlayerStateController> _cloudState;
    // Kept after the upload for `TryHandleStateResult`.
    std::optional<Engine::Promise<StateUploadResult>> _lastResult;
    Engine::TaskHandle _upload, _limit;
    Engine::TaskHandle _farewell;  // the upload before a logout
    std::string _uploadedFor;      // the last upload's player
    bool _isOwnCopy = true;        // false: the upload is a copy of another device's progress
    int32_t _refusedVersion = -1;  // the version of the copy in the cloud that couldn't be loaded
};

}  // namespace Zadodir
