#include "game/meta/rewards/views/RewardCountView.h"

#include "framework/utils/Collections.h"
#include "framework/utils/EnumFactory.h"
#include "game/core/basics/CoreTypes.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/locale/TimeTexts.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Tarvik::Contains;
using Tarvik::EnumFactory;
using Tarvik::TimeDelta;

// ---- RewardCountView

void RewardCountView::Describe(Engine::Fields<RewardCountView>& f) {
    f.Base<BaseCountView>();
    f.List("types", &RewardCountView::RewardItemTypes);
}

void RewardCountView::SetActive(bool active) {
    _isShown = active;
    BaseCountView::SetActive(active);
}

bool RewardCountView::CheckInfo(const RewardItemInfo& info) const {
    return Contains(RewardItemTypes, info.Type);
}

void RewardCountView::Setup(const RewardItemInfo& info) {
    if (!CheckInfo(info)) return Hide();
    _isNumber = true;
    SetupText(info.Value);
    Show();
}

void RewardCountView::ShowAs(int value, std::string_view text) {
    Value = value;
    _isNumber = false;
    if (Text) Text->SetupText(text);
}

Engine::Ref<AnimatedCounter> RewardCountView::AnimatedCounter() {
    if (!_animatedCounter) _animatedCounter = Get<Zadodir::AnimatedCounter>();
    if (!_isNumber || !_animatedCounter) return {};
    _animatedCounter->CountFormat = CountFormat;
    return _animatedCounter;
}

// ---- RewardCountViewFormatted

void RewardCountViewFormatted::Describe(Engine::Fields<RewardCountViewFormatted>& f) {
    f.Base<RewardCountView>();
    f.Value("show_whole_booster_count", &RewardCountViewFormatted::ShowWholeBoosterCount);
    f.Value("grouped", &RewardCountViewFormatted::IsGrouped);
}

static int32_t CountBoosters(const RewardItemInfo& info) {
    const BoostersController& boosters = GameState::Instance().Get<BoostersController>();
    const BoosterType type = EnumFactory<BoosterType>::Parse(info.Name, BoosterType::None);
    const int32_t parts = boosters.BoosterPartsRequired(type);
    return parts > 0 && info.Value % parts == 0 ? info.Value / parts : info.Value;
}

void RewardCountViewFormatted::Setup(const RewardItemInfo& info) {
    RewardCountView::Setup(info);
    if (!IsShown()) return;
    int32_t value = info.Value;
    CountFormat = DefaultCountFormat;
    switch (info.Type) {
        case RewardItemType::Booster:
            CountFormat = CrossCountLocaleFormat;
            if (ShowWholeBoosterCount) value = CountBoosters(info);
            break;
        case RewardItemType::Currency:
            if (IsGrouped) return ShowAs(value, TextFormatHelper::Grouped(value));
            break;
        case RewardItemType::UpgradePoint:
            CountFormat = CrossCountLocaleFormat;
            break;
        case RewardItemType::Energy:
            CountFormat = PlusCountFormat;
            break;
        case RewardItemType::EndlessBooster:
        case RewardItemType::EndlessEnergy:
            return ShowAs(value, GetTimeString(TimeDelta::FromMin(static_cast<float>(value)), 1,
                                               TimePrecision::Minutes));
        case RewardItemType::Avatar:
            return ShowAs(value, LocaleController::Translate(AvatarFormat));
        case RewardItemType::AvatarFrame:
            return ShowAs(value, LocaleController::Translate(AvatarFrameFormat));
        case RewardItemType::Visitor:
            return ShowAs(value, LocaleController::Translate(VisitorFormat));
        default:
            break;
    }
    SetupText(value);
}

// ---- PrestigeCountView, TimeCountView, BoosterPartCountView

bool PrestigeCountView::CheckInfo(const RewardItemInfo& info) const {
    return info.Type == RewardItemType::Currency && info.Name == Engine::EnumName(CurrencyType::Prestige);
}

void TimeCountView::SetupText(int value) {
    ShowAs(value, GetTimeString(TimeDelta::FromMin(static_cast<float>(value)), 2, TimePrecision::Seconds));
}

void BoosterPartCountView::Setup(const RewardItemInfo& info) {
    if (info.Value != 0 && CheckInfo(info)) {
        const BoosterType type = EnumFactory<BoosterType>::Parse(info.Name, BoosterType::None);
        _partsPerBoost =
            std::max(GameState::Instance().Get<BoostersController>().BoosterPartsRequired(type), 1);
        _isFullBoost = info.Value % _partsPerBoost == 0;
    }
    RewardCountView::Setup(info);
}

void BoosterPartCountView::SetupText(int value) {
    RewardCountView::SetupText(value > 0 && _isFullBoost ? value / _partsPerBoost : value);
}

}  // namespace Zadodir
