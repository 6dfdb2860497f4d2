#include "game/core/version/BrothwickVersionMetadata.h"

namespace Zadodir {

using Engine::Fields;

void UpgradePreviews::Describe(Fields<UpgradePreviews>& f) {
    f.List("value", &UpgradePreviews::Values).Parent("values");
}

void BrothwickVersionMetadata::Describe(Fields<BrothwickVersionMetadata>& f) {
    using Self = BrothwickVersionMetadata;
    f.Base<Tarvik::GameMetadata>();
    f.List("episode", &Self::EpisodeNames);
    f.List("visitor", &Self::Visitors);
    f.List("upgrade_preview", &Self::UpgradePreviews).Parent("upgrade_previews");
    f.List("character", &Self::Characters);
    f.List("inbox_from", &Self::InboxMessageFromLocIds);
    f.List("inbox_title", &Self::InboxMessageTitleLocIds);
    f.List("inbox_body", &Self::InboxMessageBodyLocIds);
    f.List("inbox_avatar", &Self::InboxMessageSenderAvatarIconIds);
    f.List("inbox_icon", &Self::InboxMessageInMessageIconIds);
}

}  // namespace Zadodir
