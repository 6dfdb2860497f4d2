// Adds the letters from the servers to the player's inbox.
#pragma once

#include "game/cloud/BraincloudMailReceiver.h"
#include "game/meta/inbox/InboxConfig.h"

namespace Zadodir {

class GameInboxReceiver final : public BraincloudMailReceiver<InboxMessageInfo> {
public:
    using BraincloudMailReceiver::BraincloudMailReceiver;
    static std::unique_ptr<GameInboxReceiver> Create(const std::string& userId);

    using BraincloudMailReceiver::UpdateProperties;
    // updates the finished levels, the language and the country, which a letter can ask for
    void UpdateProperties();
    Engine::Promise<Letters> TryReceiveMail() override;

private:
    void ProcessMail(const Letters& letters);
};

}  // namespace Zadodir
