// The letters that the game brings along, and what a letter is: who writes, what it says and what its button does.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "framework/configs/IConfig.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/LevelId.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/inbox/MessageTypes.h"

namespace Zadodir {

// What the button below a letter does.
struct MessageActionInfo {
    std::vector<RewardItemInfo> Rewards;  // of Reward
    MessageActionType ActionType = MessageActionType::None;
    std::string ActionArg;      // the web address of Url, the window of OpenWindow
    std::string ActionPayload;  // what that window begins with

    std::string ToString() const;
    static void Describe(Engine::Fields<MessageActionInfo>& f);
};

struct InboxMessageInfo {
    using Texts = Engine::OrderedMap<std::string, std::string>;  // by the codes of languages

    std::string Id;
    Engine::DateTime Start;      // from then on it is shown; none: only when something delivers it
    Tarvik::TimeDelta Duration;  // for so long; a fleeting one also stays away for so long when it was read
    bool IsFleet = false;        // goes when it was read, and is not kept among the old ones
    bool ForceShow = false;      // important: the inbox opens by itself for it
    Zadodir::MessageType MessageType = Zadodir::MessageType::None;
    std::string From;
    // The ends of text ids. Letters that come from elsewhere bring their own texts instead.
    std::string TitleId, BodyId;
    std::string IconId;        // the sender's avatar
    std::string InnerImageId;  // a picture of the inbox, or "cdn:" and the name of one on the servers
    std::optional<MessageActionInfo> Action;
    std::string InvitesTo;  // a restaurant: whoever cooks there already needs no such letter
    Texts TitleTexts, MessageTexts;

    bool HasStart() const { return Start != Engine::DateTime(); }
    bool IsTimeLimited() const { return HasStart() && !Duration.IsZero(); }
    bool IsExpired(Engine::DateTime currentTime) const;
    Engine::DateTime End() const;  // of its time
    // Or the last day of all: letters that come from elsewhere may ask for more time than there is.
    static Engine::DateTime TimeAfter(Engine::DateTime from, Tarvik::TimeDelta span);
    MessageActionType ActionType() const { return Action ? Action->ActionType : MessageActionType::None; }

    std::string ToString() const;
    static void Describe(Engine::Fields<InboxMessageInfo>& f);
};

struct InboxConfig final : Tarvik::Config<InboxConfig> {
    int32_t EpisodeLetterLevel = 0;  // from which on a won level brings a letter from a finished restaurant
    LevelId OpenAfterLevel;          // nobody is shown letters unasked before
    std::vector<InboxMessageInfo> Messages;

    const InboxMessageInfo* GetMessageById(const std::string& id) const;  // or none

    static void Describe(Engine::Fields<InboxConfig>& f);
    void OnAfterParsing();

private:
    std::map<std::string, size_t> _messagesDictionary;  // their places in the list
};

}  // namespace Zadodir
