// The player's letters, from the game's config and from the servers.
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
    Engine::DateTime ShowTime;  // when the letter was read

    static void Describe(Engine::Fields<ArchivedMessageState>& f);
};
struct ViewedMessageState : ArchivedMessageState {
    Engine::DateTime ExpireTime;  // the letter stays hidden until this time

    static void Describe(Engine::Fields<ViewedMessageState>& f);
};

class InboxControllerState final : public BaseState {
public:
    std::vector<ArchivedMessageState> ArchivedMessages;  // letters that can be read again
    std::vector<ViewedMessageState> ViewedMessages;  // read letters with `IsFleet`, hidden until `ExpireTime`
    std::vector<MessageState> ForceShowMessages;     // delivered letters, shown until they are read

    // The letters that are shown as new. Not saved, but calculated by `UpdateActiveMessages`.
    std::vector<std::string> ActiveMessages;

    static void Describe(Engine::Fields<InboxControllerState>& f);
};

class InboxControllerLocalState final : public BaseState {
public:
    std::vector<InboxMessageInfo> DynamicMessages;  // letters from the servers
    // The new letters at the time when the inbox last opened by itself, and when they may open it again.
    std::vector<std::string> ShownUnasked;
    Engine::DateTime ShowAgain;

    const InboxMessageInfo* GetDynamicMessageById(const std::string& id) const;

    static void Describe(Engine::Fields<InboxControllerLocalState>& f);
};

class InboxController final : public StateControllerOf<InboxControllerState, InboxControllerLocalState> {
public:
    using Message = std::shared_ptr<const InboxMessageInfo>;
    static constexpr const char *WelcomeMessage = "welcome_message", *UpdateLetter = "update_letter",
                                *EpisodeLetterEnding = "_letter";  // ends the ids of letters from restaurants

    explicit InboxController(GameState& owner);
    ~InboxController() override;

    // ---- Reading letters
    Message GetMessageInfoById(const std::string& id) const;
    std::vector<Message> GetActiveMessages() const;
    std::vector<Message> GetArchivedMessages();  // in the order in which they were read
    void UpdateActiveMessages();
    bool HasUnreadMessages() const { return !State->ActiveMessages.empty(); }
    bool HasImportantUnreadMessages() const;
    bool IsUnreadMessage(const std::string& id) const;  // also true before the letter is delivered
    // Whether the inbox may open by itself now. The caller must check that there are new letters.
    bool CanShowUnasked() const;
    void RememberShownUnasked();
    void ForgetShownUnasked();
    void SetMessageAsRead(const std::string& id);

    // ---- Receiving letters
    // Returns false if the letter doesn't exist, or is already shown or read.
    bool AddMessageOnce(const std::string& id);
    void AddForceMessage(const std::string& id);
    // For letters from the servers. Ignores a letter without a start or a duration, or if `IsMessageValid` is
    // false.
    void AddDynamicMessage(const InboxMessageInfo& info, bool force);
    bool HasDynamicMessage(const std::string& id) const { return LocalState->GetDynamicMessageById(id); }
    void ReceiveMail();  // asks the servers for new letters now

    // Whether the letter has an id, a sender, and either text ids or its own texts in the player's language
    // or English.
    bool IsMessageValid(const InboxMessageInfo& info) const;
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
    std::unique_ptr<GameInboxReceiver> _mailReceiver;
    std::unique_ptr<Tarvik::IntervalAsyncUpdater> _asyncUpdater;  // calls `ReceiveMail` regularly
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
