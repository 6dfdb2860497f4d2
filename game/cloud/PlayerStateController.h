// Keeps a copy of the player's progress in the cloud, and takes over the one that another device has left there when that
// has come further. The player is never asked which to keep.
//
// What an upload has found is applied where nothing is at stake, in a room or on the title screen: AuthManager calls
// TryHandleStateResult there.
#pragma once

#include "game/cloud/CloudPlayerStateController.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct LevelId;
struct Login_LoggedIn;
struct Login_LoggedOut;

class PlayerStateControllerState final : public BaseState {
public:
    // The latest version of the cloud's copy that this device has written or taken over, and whose it was.
    int32_t LastUpdatedVersion = -1;
    std::string LastUpdatedProfile;
    std::string SharedDeeds;                   // what the player had done by then
    std::string SharedProgress;                // older saves have the mark of all that they had instead
    std::vector<std::string> EarlierProgress;  // marks of what the player had before, the latest last
    // Of the progress that a game until 2026 has left here: the mark that it had there, and the one that it has now.
    std::string OldMark, RenewedMark;
    bool LoginRewardReceived = false;
    bool LoginStateChanged = false;  // the player has signed in or out and was not told yet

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
    static constexpr float LongestUpload = 60;  // seconds; no answer until then means that none will come

    using StateControllerOf::StateControllerOf;

    int32_t LastUpdatedVersion() const { return State->LastUpdatedVersion; }
    // Whether this device's progress and the cloud's of this player have ever met.
    bool HasSeen(const std::string& profileId) const { return State->LastUpdatedProfile == profileId; }
    bool LoginRewardReceived() const { return State->LoginRewardReceived; }
    void SetLoginRewardReceived(bool received) { Set(State->LoginRewardReceived, received); }
    bool LoginStateChanged() const { return State->LoginStateChanged; }
    void SetLoginStateChanged(bool changed) { Set(State->LoginStateChanged, changed); }

    bool IsAllowedByTime();  // whether the last upload was long enough ago
    bool IsInProgress() const;
    bool IsReplaceDue() const;  // the game is about to begin anew, with another device's progress
    // A State_UploadResult tells how it went. Nothing happens without a network or a login, or while another runs.
    // The promise fails then.
    // `theirVersion`: it is another device's copy, as it lay there, and this one's progress remains another.
    Engine::Promise<StateUploadResult> Upload(const std::shared_ptr<const StateData>& document,
                                              bool important, bool forceReplace,
                                              std::optional<int32_t> theirVersion = {});
    // Resolves when the cloud has all that the player has done, and fails when it can't: a logout waits for it.
    Engine::Promise<> UploadBeforeLogout();
    // The player signs out: the game will begin anew, also when it is killed before that.
    void PrepareReset();
    static bool IsResetDue();  // what the player gets now would go with the rest
    void ResetRemoteState();   // empties the cloud's copy, whatever that is
    // May load everything anew, this one too.
    void TryHandleStateResult();

    bool ShouldShowLoginPopup(const LevelId& currentLevel) const;
    void OnLoginPopupShown(const std::string& restaurant);

    void Init() override;
    void Update() override;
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

    StateData Present() const;   // its records are those of the game, and change with it
    std::string NoteProgress();  // its mark
    StateCompareResult FindSuccessor(const StateData& remoteState) const;
    StateCompareResult Compare(const StateData& remoteState) const;
    StateCompareResult SettleConflict(const StateData& remoteState);
    void ReplaceState(const StateUploadResult& result);
    void ResetState();
    static void RequireUpdate();

    Engine::Owned<CloudPlayerStateController> _cloudState;          // of the present login
    std::optional<Engine::Promise<StateUploadResult>> _lastResult;  // until it is applied
    Engine::TaskHandle _upload, _limit;
    Engine::TaskHandle _farewell;              // the player is signing out
    std::string _uploadedFor, _uploadedDeeds;  // whose, and what they had done
    bool _isOwnCopy = true;                    // and not another device's
    bool _isProgressNoted = false;
    int32_t _refusedVersion = -1;  // the cloud's copy that couldn't be taken over
};

}  // namespace Zadodir
