// The letters in the game's configs. Letters from the servers use `InboxMessageInfo`, too.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "framework/configs/IConfig.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/LevelId.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/inbox/MessageTypes.h"

namespace Zadodir {

// The action of the button below a letter.
struct MessageActionInfo {
    std::vector<RewardItemInfo> Rewards;
    MessageActionType ActionType = MessageActionType::None;
    std::string ActionArg;      // the web address for `Url`, the window for `OpenWindow`
    std::string ActionPayload;  // a parameter for the window in `ActionArg`

    std::string ToString() const;
    static void Describe(Engine::Fields<MessageActionInfo>& f);
};

struct InboxMessageInfo {
    using Texts = Engine::OrderedMap<std::string, std::string>;  // by language code

    std::string Id;
    // The letter is shown from this time on. A letter without a start is shown when the game delivers it.
    Engine::DateTime Start;
    // How long after `Start` the letter can appear as new; zero: without an end. A fleeting letter is also
    // hidden for this long after it was read.
    Tarvik::TimeDelta Duration;
    bool IsFleet = false;    // a fleeting letter isn't archived, unless it has a `Start` and no `Duration`
    bool ForceShow = false;  // the inbox can open by itself for this letter
    Zadodir::MessageType MessageType = Zadodir::MessageType::None;
    std::string From;
    // The last parts of text ids. Letters from the servers can have their own texts instead: `TitleTexts` and
    // `MessageTexts`.
    std::string TitleId, BodyId;
    std::string IconId;  // the sender's avatar
    // The name of a picture in the inbox's assets, or "cdn:NAME" for the picture NAME.png on the servers.
    std::string InnerImageId;
    std::optional<MessageActionInfo> Action;
    Texts TitleTexts, MessageTexts;

    bool HasStart() const { return Start != Engine::DateTime(); }
    bool IsTimeLimited() const { return HasStart() && !Duration.IsZero(); }
    bool IsExpired(Engine::DateTime currentTime) const;
    Engine::DateTime End() const;
    // Not later than the year 9999, however long `span` is.
    static Engine::DateTime TimeAfter(Engine::DateTime from, Tarvik::TimeDelta span);
    MessageActionType ActionType() const { return Action ? Action->ActionType : MessageActionType::None; }

    std::string ToString() const;
    static void Describe(Engine::Fields<InboxMessageInfo>& f);
};

struct InboxConfig final : Tarvik::Config<InboxConfig> {
    // Winning a normal level with this or a higher `LevelIndex` delivers the next letter from another
    // restaurant that is finished.
    int32_t EpisodeLetterLevel = 0;
    LevelId OpenAfterLevel;  // the inbox doesn't open by itself before this level is won
    std::vector<InboxMessageInfo> Messages;

    const InboxMessageInfo* GetMessageById(const std::string& id) const;

    static void Describe(Engine::Fields<InboxConfig>& f);
    void OnAfterParsing();

private:
    std::map<std::string, size_t> _messagesDictionary;  // the index in `Messages` by id
};

}  // namespace Zadodir
