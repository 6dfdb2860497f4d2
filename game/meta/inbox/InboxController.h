// The player's letters: which of them show, which were read, and which are brought by what the player does. They come with
// the game and, while the player is signed in, from the servers.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseStateController.h"
#include "game/meta/inbox/InboxConfig.h"

namespace Zadodir {

class GameInboxReceiver;
struct BrainCloudLoginSuccess;
struct GameVersionChanged;
struct LevelFinished;

struct MessageState {
    std::string Id;

    static void Describe(Engine::Fields<MessageState>& f);
};
struct ArchivedMessageState : MessageState {
    Engine::DateTime ShowTime;  // when it was read

    static void Describe(Engine::Fields<ArchivedMessageState>& f);
};
struct ViewedMessageState : ArchivedMessageState {
    Engine::DateTime ExpireTime;  // until then it stays away

    static void Describe(Engine::Fields<ViewedMessageState>& f);
};

class InboxControllerState final : public BaseState {
public:
    std::vector<ArchivedMessageState> ArchivedMessages;  // kept for reading again
    std::vector<ViewedMessageState> ViewedMessages;      // fleeting ones
    std::vector<MessageState> ForceShowMessages;         // delivered: they show until they are read

    std::vector<std::string> ActiveMessages;  // that show as new; made from the rest

    static void Describe(Engine::Fields<InboxControllerState>& f);
};

class InboxControllerLocalState final : public BaseState {
public:
    std::vector<InboxMessageInfo> DynamicMessages;  // from the servers

    const InboxMessageInfo* GetDynamicMessageById(const std::string& id) const;  // or none

    static void Describe(Engine::Fields<InboxControllerLocalState>& f);
};

class InboxController final : public StateControllerOf<InboxControllerState, InboxControllerLocalState> {
public:
    using Message = std::shared_ptr<const InboxMessageInfo>;
    static constexpr const char *WelcomeMessage = "welcome_message", *UpdateLetter = "update_letter",
                                *EpisodeLetterEnding = "_letter";  // behind the restaurant's name

    explicit InboxController(GameState& owner);
    ~InboxController() override;

    // ---- Reading letters
    Message GetMessageInfoById(const std::string& id) const;  // or none
    std::vector<Message> GetActiveMessages() const;
    std::vector<Message> GetArchivedMessages();  // the one that was read first comes first
    void UpdateActiveMessages();
    bool HasUnreadMessages() const { return !State->ActiveMessages.empty(); }
    bool HasImportantUnreadMessages() const;
    bool IsUnreadMessage(const std::string& id) const;  // whether it shows or not
    // The player has come far enough, and hasn't just left the important ones lying.
    bool CanShowUnasked() const;
    void RememberShownUnasked();
    void SetMessageAsRead(const std::string& id);

    // ---- Receiving letters
    bool AddMessageOnce(const std::string& id);  // false: there is none, or it has come already
    void AddForceMessage(const std::string& id);
    void AddDynamicMessage(const InboxMessageInfo& info, bool force);  // from the servers, with a time to it
    bool HasDynamicMessage(const std::string& id) const { return LocalState->GetDynamicMessageById(id); }
    void ReceiveMail();  // asks the servers now, once the player has been signed in

    bool IsMessageValid(const InboxMessageInfo& info) const;  // it has words that the player can read
    bool IsNeedToShowMessage(const InboxMessageInfo& info, Engine::DateTime time) const;
    static bool IsInTime(Engine::DateTime current, Engine::DateTime start, Tarvik::TimeDelta duration);

    void Init() override;
    void PostLoad() override;
    void TryRefreshConfig() override { ReloadCurrentConfig(); }
    void Reset() override;

private:
    void ReloadCurrentConfig();
    void ClearUnusedData();
    void TryAddProgressMessages(const LevelId& levelId);
    void TryAddUpdateMessage();
    void OnVersionChanged(const GameVersionChanged& e);
    void OnLevelFinished(const LevelFinished& e);
    void OnLoginSuccess(const BrainCloudLoginSuccess& e);
    void OnLanguageChanged();

    std::shared_ptr<const InboxConfig> _config = std::make_shared<InboxConfig>();
    std::vector<std::string> _shownUnasked;  // letters that were there when the inbox last opened by itself
    Engine::DateTime _showAgain;             // from then on they open it once more
    std::unique_ptr<GameInboxReceiver> _mailReceiver;             // none before the first login
    std::unique_ptr<Tarvik::IntervalAsyncUpdater> _asyncUpdater;  // asks it again and again
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
