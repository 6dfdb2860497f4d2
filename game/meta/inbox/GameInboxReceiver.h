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
    // Reads the player's finished levels, language and country, which letters can require.
    void UpdateProperties();
    Engine::Promise<Letters> TryReceiveMail() override;

private:
    void ProcessMail(const Letters& letters);
};

}  // namespace Zadodir
