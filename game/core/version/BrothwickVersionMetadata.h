// Lists what one build of the game contains, such as restaurants and guests, for tools outside the game.
#pragma once

#include "framework/serializer/GameMetadata.h"

namespace Zadodir {

struct UpgradePreviews {
    std::vector<std::string> Values;

    static void Describe(Engine::Fields<UpgradePreviews>& f);
};

struct BrothwickVersionMetadata final : Tarvik::GameMetadata {
    std::vector<std::string> EpisodeNames;
    std::vector<std::string> Visitors;
    Engine::OrderedMap<std::string, Zadodir::UpgradePreviews> UpgradePreviews;
    std::vector<std::string> Characters;
    std::vector<std::string> InboxMessageFromLocIds;
    std::vector<std::string> InboxMessageTitleLocIds;
    std::vector<std::string> InboxMessageBodyLocIds;
    std::vector<std::string> InboxMessageSenderAvatarIconIds;
    std::vector<std::string> InboxMessageInMessageIconIds;

    static void Describe(Engine::Fields<BrothwickVersionMetadata>& f);
};

}  // namespace Zadodir
