#include "game/meta/events/star_tournament/StarTournamentConfig.h"

namespace Zadodir {

std::vector<RewardItemInfo> RewardsOfRank(const std::vector<TournamentRewardSet>& byRank, int32_t rank) {
    const bool isThere = rank >= 1 && rank <= std::ssize(byRank);
    return isThere ? byRank[static_cast<size_t>(rank) - 1].Rewards : std::vector<RewardItemInfo>();
}

void SubTournamentInfo::Describe(Engine::Fields<SubTournamentInfo>& f) {
    f.Base<BaseEventInfo>();
    f.Value("target_restaurant", &SubTournamentInfo::TargetRestaurant);
    f.Value("points_multiplier", &SubTournamentInfo::PointsMultiplier);
    f.List("individual_reward", &SubTournamentInfo::IndividualRewards).Parent("individual_rewards");
}

const SubTournamentInfo* StarTournamentEventInfo::GetSubEventInfo(const std::string& eventId) const {
    const auto found =
        std::ranges::find(Events, eventId, [](const SubTournamentInfo& each) { return each.Id; });
    return eventId.empty() || found == Events.end() ? nullptr : &*found;
}

void StarTournamentEventInfo::Describe(Engine::Fields<StarTournamentEventInfo>& f) {
    f.Base<BaseEventInfo>();
    f.Value("group_size", &StarTournamentEventInfo::GroupSize);
    f.List("global_reward", &StarTournamentEventInfo::GlobalRewards).Parent("global_rewards");
    f.List("promo_reward", &StarTournamentEventInfo::PromoRewards).Parent("promo_rewards");
    f.List("event", &StarTournamentEventInfo::Events).Parent("sub_tournaments");
}

void StarTournamentEventInfo::TakeMissing(const StarTournamentEventInfo& model) {
    if (GlobalRewards.empty()) GlobalRewards = model.GlobalRewards;
    if (PromoRewards.empty()) PromoRewards = model.PromoRewards;
    for (size_t i = 0; i < std::min(Events.size(), model.Events.size()); ++i)
        if (Events[i].IndividualRewards.empty())
            Events[i].IndividualRewards = model.Events[i].IndividualRewards;
}

void StarTournamentConfig::Describe(Engine::Fields<StarTournamentConfig>& f) {
    f.Base<BaseEventConfig>();
    f.Value("post_score_cooldown", &StarTournamentConfig::PostScoreCooldown);
    f.Value("receive_score_cooldown", &StarTournamentConfig::ReceiveScoreCooldown);
    f.Value("start_margin_time", &StarTournamentConfig::StartMarginTime);
}

}  // namespace Zadodir
