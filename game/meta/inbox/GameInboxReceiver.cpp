#include "game/meta/inbox/GameInboxReceiver.h"

#include "framework/app/VersionInfo.h"
#include "game/core/bundles/NetUtils.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/GeoInformationController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/meta/inbox/InboxController.h"

namespace Zadodir {

std::unique_ptr<GameInboxReceiver> GameInboxReceiver::Create(const std::string& userId) {
    const auto version = Tarvik::VersionInfo::FromString(Tarvik::VersionInfo::ClientVerString());
    auto receiver = std::make_unique<GameInboxReceiver>(userId, version->ClientUniqueVer(),
                                                        NetUtils::RuntimePlatformPrefix());
    receiver->UpdateProperties();
    return receiver;
}

void GameInboxReceiver::UpdateProperties() {
    const GameState& state = GameState::Instance();
    UpdateProperties(state.Get<ProgressController>().FinishedLevelsCount(),
                     state.Get<LocaleController>().CurrentLocaleCode(),
                     state.Get<GeoInformationController>().UserCountryCode());
}

Engine::Promise<GameInboxReceiver::Letters> GameInboxReceiver::TryReceiveMail() {
    const auto process = [self = Engine::Ref<GameInboxReceiver>(this)](const Letters& letters) {
        if (self && GameState::HasInstance()) self->ProcessMail(letters);
        return letters;
    };
    return BraincloudMailReceiver::TryReceiveMail().Then(process);
}

// A letter to the player stays on the servers until it was read or has expired, so that the player's other
// devices can load it, too.
void GameInboxReceiver::ProcessMail(const Letters& letters) {
    InboxController& inbox = GameState::Instance().Get<InboxController>();
    const Engine::DateTime now = GameState::Instance().Get<TimeController>().InterpolatedTime();
    std::vector<std::string> done;
    bool hasNew = false;
    for (const auto& letter : letters) {
        const InboxMessageInfo& info = letter.payload;
        const bool isOver = !inbox.IsUnreadMessage(info.Id) || info.IsExpired(now);
        if (isOver && !UserId.empty() && letter.target_user_id == UserId) done.push_back(letter.message_id);
        if (isOver || inbox.HasDynamicMessage(info.Id) || !inbox.IsNeedToShowMessage(info, now)) continue;
        inbox.AddDynamicMessage(info, false);
        hasNew = true;
    }
    if (hasNew) GameState::Instance().SaveLocalOnly();
    TryDeleteMessages(done);
}

}  // namespace Zadodir
