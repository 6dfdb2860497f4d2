#include "game/meta/inbox/InboxConfig.h"

#include "engine/core/Text.h"
#include "framework/logger/Log.h"

namespace Zadodir {

using Tarvik::Log;
using Tarvik::LogTag;

void MessageActionInfo::Describe(Engine::Fields<MessageActionInfo>& f) {
    f.Element("action");
    f.List("reward", &MessageActionInfo::Rewards).Parent("rewards").Json("Rewards");
    f.Value("action_type", &MessageActionInfo::ActionType).Json("ActionType");
    f.Value("action_arg", &MessageActionInfo::ActionArg).Json("ActionArg");
    f.Value("action_payload", &MessageActionInfo::ActionPayload).Json("ActionPayload");
}

std::string MessageActionInfo::ToString() const {
    const std::string type = Engine::EnumName(ActionType);
    if (ActionType == MessageActionType::Reward)
        return Engine::Format("ActionType: {0}, RewardItemsCount: {1}", type, Rewards.size());
    if (ActionArg.empty() && ActionPayload.empty()) return "ActionType: " + type;
    return Engine::Format("ActionType: {0}, ActionArg: {1}, ActionPayload: {2}", type, ActionArg,
                          ActionPayload);
}

void InboxMessageInfo::Describe(Engine::Fields<InboxMessageInfo>& f) {
    using Info = InboxMessageInfo;
    f.Element("message");
    f.Value("id", &Info::Id).Json("Id");
    f.Value("start_time", &Info::Start).SkipDefault().Json("Start");
    f.Value("duration", &Info::Duration).Format("hr").SkipDefault().Json("Duration");
    f.Value("fleet", &Info::IsFleet).SkipDefault().Json("IsFleet");
    f.Value("force_show", &Info::ForceShow).SkipDefault().Json("ForceShow");
    f.Value("message_type", &Info::MessageType).Json("MessageType");
    f.Value("from", &Info::From).Json("From");
    f.Value("title_id", &Info::TitleId).Json("TitleId");
    f.Value("message_body_id", &Info::BodyId).Json("BodyId");
    f.Value("icon", &Info::IconId).Json("IconId");
    f.Value("inner_image", &Info::InnerImageId).Json("InnerImageId");
    f.Value("action", &Info::Action).Json("Action");
    f.Value("title_texts", &Info::TitleTexts).Json("TitleTexts");
    f.Value("message_texts", &Info::MessageTexts).Json("MessageTexts");
}

Engine::DateTime InboxMessageInfo::End() const {
    return TimeAfter(Start, Duration);
}
Engine::DateTime InboxMessageInfo::TimeAfter(Engine::DateTime from, Tarvik::TimeDelta span) {
    static const Engine::DateTime last({.Year = 9999, .Month = 12, .Day = 31});
    return span.Span < last - from ? from + span.Span : last;
}
bool InboxMessageInfo::IsExpired(Engine::DateTime currentTime) const {
    return IsTimeLimited() && currentTime - Start > Duration.Span;
}

std::string InboxMessageInfo::ToString() const {
    return Engine::Format(
        "InboxMessageInfo Id: {0}, StartTime: {1}, Duration: {2}, IsFleet: {3}, ForceShow: {4}, MessageType: "
        "{5}, From: {6}, TitleId: {7}, BodyId: {8}, Icon: {9}, InnerImage: {10}, Action: {11}",
        Id, Start.ToText("MM/dd/yyyy"), Duration.PrettyWithDays(), IsFleet, ForceShow,
        Engine::EnumName(MessageType), From, TitleId, BodyId, IconId, InnerImageId,
        Action ? Action->ToString() : "");
}

void InboxConfig::Describe(Engine::Fields<InboxConfig>& f) {
    f.Element("root");
    f.Value("finished_episode_letter_level", &InboxConfig::EpisodeLetterLevel);
    f.Value("open_after_level", &InboxConfig::OpenAfterLevel);
    f.List("message", &InboxConfig::Messages).Parent("messages");
}

void InboxConfig::OnAfterParsing() {
    _messagesDictionary.clear();
    for (size_t place = 0; place < Messages.size(); ++place) {
        const std::string& id = Messages[place].Id;
        if (id.empty())
            Log::TraceError(LogTag::Configs, "InboxConfig.Load: message item is null or has empty Id.");
        else if (!_messagesDictionary.emplace(id, place).second)
            Log::TraceErrorFormat(LogTag::Configs, "InboxConfig.Load: duplicate items found: {0}", id);
    }
}

const InboxMessageInfo* InboxConfig::GetMessageById(const std::string& id) const {
    const auto found = _messagesDictionary.find(id);
    return found == _messagesDictionary.end() ? nullptr : &Messages[found->second];
}

}  // namespace Zadodir
