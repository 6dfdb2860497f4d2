#include "game/ads/AdsConfig.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "framework/utils/Collections.h"

namespace Zadodir {

using Engine::Fields;
using Tarvik::Contains;
using Tarvik::TimeDelta;

void AdIntervalInfo::Describe(Fields<AdIntervalInfo>& f) {
    f.Value("time", &AdIntervalInfo::Time).Format("cmplx").KeepDefault();
}

void PlacementInfo::Describe(Fields<PlacementInfo>& f) {
    f.Element("placement");
    f.Value("name", &PlacementInfo::Name);
    f.Value("enabled", &PlacementInfo::Enabled);
    f.Value("daily_limit", &PlacementInfo::DailyLimit);
    f.Value("min_interval", &PlacementInfo::MinInterval).Format("cmplx").SkipDefault();
    f.Value("type", &PlacementInfo::Type);
    f.Value("show_for_payer", &PlacementInfo::ShowForPayers).SkipDefault();
    f.Value("country", &PlacementInfo::RawCountryData);
    f.Value("skip_next_interstitial", &PlacementInfo::SkipNextInterstitial);
    f.Value("levels_per_impression", &PlacementInfo::LevelsPerImpression).KeepDefault();
    f.Value("progress_level", &PlacementInfo::ProgressLevel);
    f.Value("days_since_last_played", &PlacementInfo::DaysSinceLastPlayed);
    f.Value("player_bookings", &PlacementInfo::PlayerBookings);
    f.List("interval", &PlacementInfo::Intervals).Parent("intervals");
    f.List("pool", &PlacementInfo::Rewards).Parent("rewards");
}

void PlacementInfo::OnAfterParsing() {
    CountryInfo = PermittedValuesInfo(RawCountryData);
}

TimeDelta PlacementInfo::GetInterval(int32_t level) const {
    if (level < 0) return {};
    if (Intervals.empty()) return MinInterval;
    return Intervals[std::min<size_t>(level, Intervals.size() - 1)].Time;
}

void PreLevelBoostInfo::Describe(Fields<PreLevelBoostInfo>& f) {
    f.Element("pre_level_boost");
    f.Value("available_targets", &PreLevelBoostInfo::AvailableTargetsRaw);
    f.Value("available_difficulties", &PreLevelBoostInfo::AvailableDifficultiesRaw);
    f.Value("available_level_types", &PreLevelBoostInfo::AvailableLevelTypesRaw);
    f.Value("min_attempt", &PreLevelBoostInfo::MinAttempt);
    f.Value("max_attempt", &PreLevelBoostInfo::MaxAttempt);
    f.List("pool", &PreLevelBoostInfo::LevelTypeRewards).Parent("level_pools");
}

template <class E>
static void ReadNames(std::string_view text, std::vector<E>& values) {
    values.clear();
    for (std::string_view name : Engine::Split(text, ','))
        if (auto value = Engine::TableOf<E>().Read(Engine::Trim(name)))
            values.push_back(static_cast<E>(*value));
}

void PreLevelBoostInfo::OnAfterParsing() {
    ReadNames(AvailableTargetsRaw, AvailableTargets);
    ReadNames(AvailableDifficultiesRaw, AvailableDifficulties);
    ReadNames(AvailableLevelTypesRaw, AvailableLevelTypes);
}

bool PreLevelBoostInfo::IsLevelSupported(LevelTarget target, DifficultyGrade difficulty,
                                         LevelHandlerType levelType, int32_t attempts) const {
    if (!Contains(AvailableTargets, target) || !Contains(AvailableDifficulties, difficulty) ||
        !Contains(AvailableLevelTypes, levelType))
        return false;
    const bool isLimited = attempts >= 0 && (MinAttempt != 0 || MaxAttempt != 0);
    return !isLimited || (MinAttempt <= attempts && attempts <= MaxAttempt);
}

void AdsConfig::Describe(Fields<AdsConfig>& f) {
    f.Element("root");
    f.Value("pre_level_boost", &AdsConfig::PreLevelBoostInfo);
    f.List("id", &AdsConfig::Ids).Parent("ironSource");
    f.List("placement", &AdsConfig::Placements).Parent("placements");
}

const PlacementInfo* AdsConfig::GetPlacement(std::string_view name) const {
    const auto found = std::ranges::find(Placements, name, &PlacementInfo::Name);
    return name.empty() || found == Placements.end() ? nullptr : &*found;
}

}  // namespace Zadodir
