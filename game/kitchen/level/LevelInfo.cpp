#include "game/kitchen/level/LevelInfo.h"

#include "game/ui/widgets/TextFormatHelper.h"

namespace Zadodir {

using Engine::Fields;

void LevelLimitInfo::Describe(Fields<LevelLimitInfo>& f) {
    f.Element("limit");
    f.Value("type", &LevelLimitInfo::Type);
}

void LevelTargetInfo::Describe(Fields<LevelTargetInfo>& f) {
    f.Element("target");
    f.List("limit", &LevelTargetInfo::LimitsInternal);
    f.Value("type", &LevelTargetInfo::Type);
    f.Value("count", &LevelTargetInfo::Count);
}

void LevelTargetInfo::OnAfterParsing() {
    Limits.clear();
    for (LevelLimitType type : LimitsOrder)
        if (std::any_of(LimitsInternal.begin(), LimitsInternal.end(),
                        [type](const LevelLimitInfo& limit) { return limit.Type == type; }))
            Limits.push_back(type);
}

void LevelOrderInfo::Describe(Fields<LevelOrderInfo>& f) {
    f.Element("order");
    f.List("alias", &LevelOrderInfo::Aliases).Custom({"AliasName"});
}

void LevelInfo::Describe(Fields<LevelInfo>& f) {
    f.Element("level");
    f.Value("time", &LevelInfo::Time).Format("cmplx_s");
    f.Value("wait", &LevelInfo::Wait).Format("cmplx_s");
    f.Value("spawn", &LevelInfo::Spawn).Format("cmplx_s");
    f.Value("steps", &LevelInfo::Steps).SkipDefault(-999);
    f.Value("den_order", &LevelInfo::DensityOrder).SkipDefault(-1.0f);
    f.Value("min_combo_level", &LevelInfo::MinComboLevel).SkipDefault(-1.0f);
    f.Value("max_combo_level", &LevelInfo::MaxComboLevel).SkipDefault(-1.0f);
    f.Value("override_difficulty", &LevelInfo::OverrideDifficulty).SkipDefault(-1.0f);
    f.Value("target", &LevelInfo::TargetInfo);
    f.Value("recommended_booster", &LevelInfo::RecommendedBooster);
    f.Value("difficulty_grade", &LevelInfo::DifficultyGrade);
    f.List("order", &LevelInfo::Orders).Parent("orders");
    f.List("reward", &LevelInfo::RewardInfos).Parent("rewards");
    f.List("reward", &LevelInfo::DifficultRewards).Parent("difficult_rewards");
}

void LevelInfo::OnAfterParsing() {
    for (RewardItemInfo& reward : DifficultRewards) reward.DifficultyGrade = DifficultyGrade;
}

std::string LevelInfo::TargetIconMarkup() const {
    switch (TargetInfo ? TargetInfo->Type : LevelTarget::Unknown) {
        case LevelTarget::dish:
            return TextFormatHelper::GoalDish;
        case LevelTarget::like:
            return TextFormatHelper::GoalLike;
        case LevelTarget::money:
            return TextFormatHelper::GoalMoney;
        case LevelTarget::Unknown:
            break;
    }
    return "";
}

}  // namespace Zadodir
