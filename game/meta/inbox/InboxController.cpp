#include "game/meta/inbox/InboxController.h"

#include "engine/core/Text.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/utils/Collections.h"
#include "game/cloud/CloudEvents.h"
#include "game/core/configs/DefsController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AppEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/inbox/GameInboxReceiver.h"

namespace Zadodir {

using Engine::DateTime;
using Tarvik::Contains;
using Message = InboxController::Message;

// ---- The saved state ---------------------------------------------------------------------------------

void MessageState::Describe(Engine::Fields<MessageState>& f) {
    f.Value("Id", &MessageState::Id);
}
void ArchivedMessageState::Describe(Engine::Fields<ArchivedMessageState>& f) {
    f.Base<MessageState>();
    f.Value("ShowTime", &ArchivedMessageState::ShowTime);
}
void ViewedMessageState::Describe(Engine::Fields<ViewedMessageState>& f) {
    f.Base<ArchivedMessageState>();
    f.Value("ExpireTime", &ViewedMessageState::ExpireTime);
}
void InboxControllerState::Describe(Engine::Fields<InboxControllerState>& f) {
    f.Base<BaseState>();
    f.List("ArchivedMessages", &InboxControllerState::ArchivedMessages);
    f.List("ViewedMessages", &InboxControllerState::ViewedMessages);
    f.List("ForceShowMessages", &InboxControllerState::ForceShowMessages);
}
void InboxControllerLocalState::Describe(Engine::Fields<InboxControllerLocalState>& f) {
    f.Base<BaseState>();
    f.List("DynamicMessages", &InboxControllerLocalState::DynamicMessages);
    f.List("ShownUnasked", &InboxControllerLocalState::ShownUnasked);
    f.Value("ShowAgain", &InboxControllerLocalState::ShowAgain);
}

template <class T>
static bool Has(const std::vector<T>& messages, const std::string& id) {
    return Contains(messages, id, &T::Id);
}

const InboxMessageInfo* InboxControllerLocalState::GetDynamicMessageById(const std::string& id) const {
    const auto found = std::ranges::find(DynamicMessages, id, &InboxMessageInfo::Id);
    return id.empty() || found == DynamicMessages.end() ? nullptr : &*found;
}

// ---- Called by GameState -----------------------------------------------------------------------------

InboxController::InboxController(GameState& owner) : StateControllerOf(owner) {}
InboxController::~InboxController() = default;

void InboxController::Init() {
    StateControllerOf::Init();
    ReloadCurrentConfig();
    _subscriptions.When<GameVersionChanged>(this, &InboxController::OnVersionChanged);
}

void InboxController::PostLoad() {
    StateControllerOf::PostLoad();
    AddMessageOnce(WelcomeMessage);
    UpdateActiveMessages();
    _subscriptions.When<LevelFinished>(this, &InboxController::OnLevelFinished);
    _subscriptions.When<BrainCloudLoginSuccess>(this, &InboxController::OnLoginSuccess);
    _subscriptions.When<Settings_LanguageChanged>(this, &InboxController::OnLanguageChanged);
    _subscriptions.When(Owner().Get<TimeController>().OnBecomeAvailable, this,
                        &InboxController::ReloadCurrentConfig);
}

void InboxController::Reset() {
    StateControllerOf::Reset();
    if (_asyncUpdater) _asyncUpdater->Stop();
}

void InboxController::ReloadCurrentConfig() {
    if (Tarvik::IConfigsLoader::Exists())
        if (auto latest = Tarvik::IConfigsLoader::Current().GetLatest<InboxConfig>()) _config = latest;
    ClearUnusedData();
    UpdateActiveMessages();
}

// Removes expired letters from `DynamicMessages` if they are in `ViewedMessages`, and then the entries of
// `ViewedMessages` whose `ExpireTime` has passed.
void InboxController::ClearUnusedData() {
    if (!Owner().Get<TimeController>().IsAvailable()) return;
    const DateTime now = Owner().Get<TimeController>().InterpolatedTime();
    const auto isOver = [&](const InboxMessageInfo& letter) {
        return letter.IsExpired(now) && Has(State->ViewedMessages, letter.Id);
    };
    const auto isBack = [&](const ViewedMessageState& viewed) { return viewed.ExpireTime < now; };
    const size_t letters = std::erase_if(LocalState->DynamicMessages, isOver);
    if (std::erase_if(State->ViewedMessages, isBack) + letters > 0) Owner().Save(false);
}

// ---- Reading letters ---------------------------------------------------------------------------------

Message InboxController::GetMessageInfoById(const std::string& id) const {
    if (const InboxMessageInfo* shipped = _config->GetMessageById(id)) return {_config, shipped};
    const InboxMessageInfo* received = LocalState->GetDynamicMessageById(id);
    return received ? std::make_shared<InboxMessageInfo>(*received) : nullptr;
}

std::vector<Message> InboxController::GetActiveMessages() const {
    std::vector<Message> messages;
    for (const std::string& id : State->ActiveMessages)
        if (Message message = GetMessageInfoById(id)) messages.push_back(message);
    return messages;
}

std::vector<Message> InboxController::GetArchivedMessages() {
    std::ranges::stable_sort(State->ArchivedMessages, {}, &ArchivedMessageState::ShowTime);
    std::vector<Message> messages;
    for (const ArchivedMessageState& archived : State->ArchivedMessages)
        if (Message message = GetMessageInfoById(archived.Id)) messages.push_back(message);
    return messages;
}

bool InboxController::HasImportantUnreadMessages() const {
    return std::ranges::any_of(GetActiveMessages(), &InboxMessageInfo::ForceShow, &Message::operator*);
}
bool InboxController::IsUnreadMessage(const std::string& id) const {
    return !Has(State->ViewedMessages, id) && !Has(State->ArchivedMessages, id);
}
bool InboxController::CanShowUnasked() const {
    const LevelId& level = _config->OpenAfterLevel;
    if (level.IsValid() && !Owner().Get<ProgressController>().IsLinearLevelCompleted(level)) return false;
    const auto isNew = [this](const Message& letter) {
        return letter->ForceShow && !Contains(LocalState->ShownUnasked, letter->Id);
    };
    return Owner().Get<TimeController>().InterpolatedTime() >= LocalState->ShowAgain ||
           std::ranges::any_of(GetActiveMessages(), isNew);
}
void InboxController::RememberShownUnasked() {
    static const Tarvik::TimeDelta pause = Tarvik::TimeDelta::FromMin(20);
    LocalState->ShownUnasked = State->ActiveMessages;
    LocalState->ShowAgain =
        InboxMessageInfo::TimeAfter(Owner().Get<TimeController>().InterpolatedTime(), pause);
    Owner().Save(false);
}

void InboxController::ForgetShownUnasked() {
    LocalState->ShowAgain = {};
    Owner().Save(false);
}

void InboxController::UpdateActiveMessages() {
    if (!Owner().Get<TimeController>().IsAvailable()) return;
    const DateTime now = Owner().Get<TimeController>().InterpolatedTime();
    std::vector<std::string>& active = State->ActiveMessages;
    active.clear();
    const auto add = [&](const InboxMessageInfo& letter) {
        if (!Contains(active, letter.Id) && IsNeedToShowMessage(letter, now)) active.push_back(letter.Id);
    };
    std::ranges::for_each(_config->Messages, add);
    std::ranges::for_each(LocalState->DynamicMessages, add);
}

bool InboxController::IsInTime(DateTime current, DateTime start, Tarvik::TimeDelta duration) {
    return start > Tarvik::TimeUtils::GetOriginTime() && current > start &&
           (duration <= Tarvik::TimeDelta::Zero || current - start < duration.Span);
}

bool InboxController::IsNeedToShowMessage(const InboxMessageInfo& info, DateTime time) const {
    return IsUnreadMessage(info.Id) &&
           (IsInTime(time, info.Start, info.Duration) || Has(State->ForceShowMessages, info.Id));
}

void InboxController::SetMessageAsRead(const std::string& id) {
    const Message message = GetMessageInfoById(id);
    if (!message || !IsUnreadMessage(id)) return;
    const DateTime now = Owner().Get<TimeController>().InterpolatedTime();
    // A fleeting letter with a `Start` and no `Duration` would come back, so it is archived.
    const bool comesBack = message->HasStart() && message->Duration <= Tarvik::TimeDelta::Zero;
    if (message->IsFleet && !comesBack)
        State->ViewedMessages.push_back({{{id}, now}, InboxMessageInfo::TimeAfter(now, message->Duration)});
    else
        State->ArchivedMessages.push_back({{id}, now});
    std::erase_if(State->ForceShowMessages, [&](const MessageState& forced) { return forced.Id == id; });
    UpdateActiveMessages();
    Owner().Save(false);
}

// ---- Receiving letters -------------------------------------------------------------------------------

bool InboxController::AddMessageOnce(const std::string& id) {
    const bool isActive = Contains(State->ActiveMessages, id);
    if (isActive || !IsUnreadMessage(id) || Has(State->ForceShowMessages, id) || !GetMessageInfoById(id))
        return false;
    AddForceMessage(id);
    return true;
}

void InboxController::AddForceMessage(const std::string& id) {
    if (id.empty() || Has(State->ForceShowMessages, id)) return;
    State->ForceShowMessages.push_back({id});
    Owner().Save(false);
}

bool InboxController::IsMessageValid(const InboxMessageInfo& info) const {
    if (info.Id.empty() || info.From.empty()) return false;
    if (!info.BodyId.empty() && !info.TitleId.empty()) return true;
    const auto canRead = [this](const InboxMessageInfo::Texts& texts) {
        return texts.Contains(Owner().Get<LocaleController>().CurrentLocaleCode()) ||
               texts.Contains(LocaleController::SystemLanguageToLocaleCode(Engine::SystemLanguage::English));
    };
    return canRead(info.MessageTexts) && canRead(info.TitleTexts);
}

void InboxController::AddDynamicMessage(const InboxMessageInfo& info, bool force) {
    if (!info.IsTimeLimited() || !IsMessageValid(info)) return;
    if (!HasDynamicMessage(info.Id)) LocalState->DynamicMessages.push_back(info);
    force ? AddForceMessage(info.Id) : void(Owner().Save(false));
}

void InboxController::ReceiveMail() {
    if (_mailReceiver) _mailReceiver->TryReceiveMail();
}

void InboxController::OnLevelFinished(const LevelFinished& e) {
    if (!e.Win || e.CurLevelId.LevelIndex < _config->EpisodeLetterLevel) return;
    TryAddProgressMessages(e.CurLevelId);
    if (_mailReceiver) _mailReceiver->UpdateProperties();
}

// Delivers the next letter from a finished restaurant other than the level's.
void InboxController::TryAddProgressMessages(const LevelId& levelId) {
    if (!levelId.IsValid() || !levelId.IsNormalLevel()) return;
    for (const std::string& episode : Owner().Get<ProgressController>().FinishedEpisodes())
        if (episode != levelId.RestaurantName() &&
            AddMessageOnce(Engine::ToLower(episode) + EpisodeLetterEnding))
            return;
}

void InboxController::OnVersionChanged(const GameVersionChanged& e) {
    using enum VersionChangeReason;
    if (e.ChangeReason == NewVersion || e.ChangeReason == NewRelease || e.ChangeReason == NewHotfix)
        TryAddUpdateMessage();
}

void InboxController::TryAddUpdateMessage() {
    std::erase_if(State->ViewedMessages,
                  [](const MessageState& viewed) { return viewed.Id == UpdateLetter; });
    AddMessageOnce(UpdateLetter);
}

void InboxController::OnLoginSuccess(const BrainCloudLoginSuccess& e) {
    if (!Owner().Get<DefsController>().FeaturesInfo().BraincloudInbox) return;
    if (_asyncUpdater) _asyncUpdater->Stop();
    _mailReceiver = GameInboxReceiver::Create(e.UserInfo.id);
    const float interval =
        std::max(Owner().Get<DefsController>().CommonInfo().InboxUpdateInterval.Sec(), 1.f);
    _asyncUpdater = std::make_unique<Tarvik::IntervalAsyncUpdater>(
        Engine::Callback<>(this, &InboxController::ReceiveMail), interval, true);
    _asyncUpdater->Start();
}

void InboxController::OnLanguageChanged() {
    if (_mailReceiver) _mailReceiver->UpdateProperties();
}

}  // namespace Zadodir
