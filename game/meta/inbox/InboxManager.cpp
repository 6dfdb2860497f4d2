#include "game/meta/inbox/InboxManager.h"

#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "engine/platform/Http.h"
#include "framework/events/EventManager.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;
using Message = InboxController::Message;

static constexpr const char *SmallIconsCdnPath = "assets/inbox/letter_icons/{0}.png",
                            *BigIconsCdnPath = "assets/inbox/message_images/{0}.png",
                            *SenderLocIdFormat = "Inbox.Senders.{0}",
                            *TitleLocIdFormat = "Inbox.MessageTitles.{0}",
                            *BodyLocIdFormat = "Inbox.MessageBodies.{0}";

InboxManager::InboxManager() : _imageLoader(BrothwickContext::Instance().CdnRequest(), 1, true) {
    Controller().UpdateActiveMessages();
}

void InboxManager::DeInit() {
    BaseManager::DeInit();
    _imageLoader.DeInit();
}

InboxController& InboxManager::Controller() {
    return GameState::Instance().Get<InboxController>();
}

bool InboxManager::ShowWindow(bool focusOnImportant) {
    Controller().UpdateActiveMessages();
    if (focusOnImportant) Controller().RememberShownUnasked();
    CommonWindowsHelper::TryShowInboxWindow(focusOnImportant);
    return true;
}

void InboxManager::SetMessageAsViewed(const std::string& id) {
    Controller().SetMessageAsRead(id);
    OnMessageViewed.Fire(id);
}

// ---- The content of a letter -------------------------------------------------------------------------

static std::string Localised(const std::string& id, const char* format,
                             const InboxMessageInfo::Texts& texts) {
    if (!id.empty()) {
        const std::string textId = Engine::Format(format, id);
        return LocaleController::CanTranslate(textId) ? LocaleController::Translate(textId) : "";
    }
    for (const Engine::SystemLanguage language :
         {LocaleController::CurrentLanguage(), Engine::SystemLanguage::English})
        if (const std::string* text = texts.Find(LocaleController::SystemLanguageToLocaleCode(language)))
            return *text;
    return "";
}

InboxManager::Messages InboxManager::GetUnreadMessages() const {
    Messages messages;
    for (const Message& letter : Controller().GetActiveMessages())
        if (auto data = GetMessageData(letter->Id, !IsUnreadMessage(letter->Id))) messages.push_back(*data);
    return messages;
}

InboxManager::Messages InboxManager::GetArchivedMessages() const {
    Messages messages;
    for (const Message& letter : Controller().GetArchivedMessages())
        if (auto data = GetMessageData(letter->Id, true)) messages.push_back(*data);
    return messages;
}

// Ignores letters without texts, because the inbox can't show them.
bool InboxManager::HasImportantUnreadMessages() const {
    return Controller().HasImportantUnreadMessages() &&
           std::ranges::any_of(GetUnreadMessages(),
                               [](const InboxMessageData& letter) { return letter.MessageInfo->ForceShow; });
}

std::optional<InboxMessageData> InboxManager::GetMessageData(const std::string& id, bool isViewed) const {
    const Message info = Controller().GetMessageInfoById(id);
    if (!info) return {};
    const std::string sender = Engine::Format(SenderLocIdFormat, info->From);
    const std::string title = Localised(info->TitleId, TitleLocIdFormat, info->TitleTexts);
    const std::string body = Localised(info->BodyId, BodyLocIdFormat, info->MessageTexts);
    if (!LocaleController::CanTranslate(sender) || title.empty() || (body.empty() && !info->BodyId.empty()))
        return {};

    InboxMessageData data{
        .MessageInfo = info,
        .SenderName = LocaleController::Translate(sender),
        .TitleText = title,
        .BodyText = body,
        .AvatarId = {VanityItemAppearanceType::Default, info->IconId, VanityItemType::Avatar},
        .IsViewed = isViewed};
    if (!info->InnerImageId.empty())
        data.InnerImageRequest = [name = info->InnerImageId] {
            const Ref<InboxManager> inbox = InboxManager::Instance();
            return inbox ? inbox->GetMessageIconAsync(name, IconType::InMessage)
                         : Promise<Sprite>::Resolved(nullptr);
        };
    if (info->Action) data.ButtonAction = GetMessageActionCallback(info);
    return data;
}

// ---- Pictures ----------------------------------------------------------------------------------------

// `name` comes from a letter, and becomes part of a picture's address on the servers, where it must not lead
// out of the pictures' folder.
static bool IsPlainName(std::string_view name) {
    const auto isPlain = [](char letter) {
        return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_' || letter == '-' ||
               letter == '.';
    };
    return !name.empty() && name[0] != '.' && std::ranges::all_of(name, isPlain);
}

Promise<InboxManager::Sprite> InboxManager::GetMessageIconAsync(const std::string& iconId,
                                                                IconType iconType) {
    const size_t colon = iconId.find(':');
    if (iconId.empty()) return Promise<Sprite>::Resolved(nullptr);
    if (colon != iconId.npos && colon > 0) {
        const std::vector<std::string_view> parts = Engine::Split(iconId, ':');
        if (parts[0] != "cdn" || !IsPlainName(parts[1])) return Promise<Sprite>::Resolved(nullptr);
        const char* path = iconType == IconType::InMessage ? BigIconsCdnPath : SmallIconsCdnPath;
        return _imageLoader.DownloadSprite(Engine::Format(path, parts[1]));
    }
    return _inboxSpriteSetup.Get().Then([=](const std::shared_ptr<const InboxSpriteSetup>& sprites) {
        if (!sprites) return Sprite();
        return iconType == IconType::InMessage ? sprites->GetInMessageImage(iconId)
                                               : sprites->GetSenderAvatar(iconId);
    });
}

// ---- The button --------------------------------------------------------------------------------------

std::function<void()> InboxManager::GetMessageActionCallback(const Message& info) const {
    const std::string& argument = info->Action->ActionArg;
    switch (info->ActionType()) {
        case MessageActionType::OpenWindow:
            if (argument != "EpisodesWindow") return {};
            return [episode = info->Action->ActionPayload] {
                Controller().ForgetShownUnasked();  // the other letters may hold presents
                CommonWindowsHelper::TryShowEpisodesWindow(episode);
            };
        case MessageActionType::Url:
            if (!Engine::IsWebAddress(argument)) return {};
            return [argument] { Engine::Device::Current().OpenLink(argument); };
        case MessageActionType::Reward:
            return [info] {
                if (const Ref<InboxManager> inbox = InboxManager::Instance()) inbox->TakeReward(*info);
            };
        default:
            return {};
    }
}

// After a letter's gift, opens the inbox again if there are other new letters.
void InboxManager::ReturnToOtherLetters() {
    if (!std::ranges::all_of(GetUnreadMessages(), &InboxMessageData::IsViewed)) ShowWindow(false);
}

void InboxManager::TakeReward(const InboxMessageInfo& info) {
    if (!IsUnreadMessage(info.Id)) return;
    RewardsController& rewards = GameState::Instance().Get<RewardsController>();
    {
        const UnsaveGroup together;
        rewards.ReceiveRewards(info.Action->Rewards, "other");
        SetMessageAsViewed(info.Id);
    }
    if (rewards.HasUncollectedRewards(false))
        CommonWindowsHelper::TryShowBoxRewardWindow("", GiftBoxType::Small, {},
                                                    {this, &InboxManager::ReturnToOtherLetters});
    AnalyticsEvent event{"inbox_reward_received", {{"reason", "inbox_message"}, {"message_id", info.Id}}, {}};
    for (const auto& item : rewards.ConvertRewardInfosToRewardItems(info.Action->Rewards, "consolation"))
        event.Rewards.push_back(item->ItemInfo());
    Tarvik::EventManager::Fire(event);
}

}  // namespace Zadodir
