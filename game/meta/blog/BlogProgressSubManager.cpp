#include "game/meta/blog/BlogProgressSubManager.h"

#include "framework/events/EventManager.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Tarvik::Log;

BlogController& BlogProgressSubManager::Saved() {
    return GameState::Instance().Get<BlogController>();
}

// For example, "2_50" is the middle of the second level.
static std::string ProgressText(BlogLevelId levelId) {
    return std::to_string(levelId.LevelIndex() + 1) + "_" + std::to_string(std::lrint(levelId.Percent()));
}

// ---- Progress ----------------------------------------------------------------------------------------

BlogLevelId BlogProgressSubManager::PreviousLevelId() const {
    return Saved().PreviousLevelId();
}
BlogLevelId BlogProgressSubManager::CurrentLevelId() const {
    return Saved().CurrentLevelId();
}
float BlogProgressSubManager::PreviousRemainingBlogXp() const {
    return Saved().PreviousRemainingBlogXp();
}
float BlogProgressSubManager::RemainingBlogXp() const {
    return Saved().RemainingBlogXp();
}

bool BlogProgressSubManager::IsAttention() const {
    return !GetRewardsFromLevelRange(PreviousLevelId(), CurrentLevelId()).empty();
}
bool BlogProgressSubManager::IsMaxProgress(BlogLevelId blogLevelId) const {
    return blogLevelId.FullPercent >= Saved().MaxProgressFullPercent();
}

// ---- Experience --------------------------------------------------------------------------------------

void BlogProgressSubManager::GetMinMaxBlogXp(BlogLevelId blogLevelId, float& minXp, float& maxXp) const {
    minXp = maxXp = 0;
    const auto last = Saved().LastBlogLevelInfo();
    if (!last) return Log::TraceError(GameLogTag::Blog, "BlogManager.GetMinMaxBlogXp: lastLevelInfo is null");
    const auto level = Saved().GetBlogLevelInfo(blogLevelId.LevelIndex());
    const auto before = Saved().GetBlogLevelInfo(blogLevelId.LevelIndex() - 1);
    maxXp = (level ? level : last)->MaxXp;
    minXp = !level ? maxXp : before ? before->MaxXp : 0;
}

float BlogProgressSubManager::ConvertBlogXpToProgressPercent(float xp, BlogLevelId blogLevelId) const {
    float minXp, maxXp;
    GetMinMaxBlogXp(blogLevelId, minXp, maxXp);
    const float range = maxXp > minXp ? maxXp - minXp : maxXp;
    return range > 0 ? xp / range * BlogLevelId::MaxPercent : 0;
}

float BlogProgressSubManager::ConvertProgressPercentToBlogXp(BlogLevelId blogLevelId, float& minXp,
                                                             float& maxXp) const {
    GetMinMaxBlogXp(blogLevelId, minXp, maxXp);
    return (maxXp - minXp) * blogLevelId.Percent() / BlogLevelId::MaxPercent;
}

float BlogProgressSubManager::GetFullBlogXpCount(BlogLevelId blogLevelId, float& minXp, float& maxXp) const {
    return GetFullBlogXpCount(blogLevelId, RemainingBlogXp(), minXp, maxXp);
}
float BlogProgressSubManager::GetFullBlogXpCount(BlogLevelId blogLevelId, float remainingBlogXp, float& minXp,
                                                 float& maxXp) const {
    const float inLevel = ConvertProgressPercentToBlogXp(blogLevelId, minXp, maxXp);
    return minXp + inLevel + remainingBlogXp;
}

void BlogProgressSubManager::AddBlogXp(float xp) {
    if (xp < 0 && IsMinProgress(CurrentLevelId())) return;
    std::optional<UnsaveGroup> together{std::in_place};
    if (xp > 0 && IsMaxProgress(CurrentLevelId())) {
        Saved().AddRemainingBlogXp(xp);
    } else {
        const float remaining = RemainingBlogXp();
        if (xp < 0 && remaining > 0) {
            Saved().AddRemainingBlogXp(xp);
            xp = std::min(remaining + xp, 0.0f);
        }
        if (xp != 0) MoveBy(xp);
    }
    together.reset();
    OnBlogProgressChanged.Fire();
}

// Adds `xp` to the progress. Experience beyond the last level goes to `RemainingBlogXp`.
void BlogProgressSubManager::MoveBy(float xp) {
    TellPublisher("game_activity",
                  {{"activity_id", "Blog"}, {"activity_progress", ProgressText(PreviousLevelId())}});
    float minXp, maxXp;
    float reached = GetFullBlogXpCount(CurrentLevelId(), 0, minXp, maxXp) + xp;
    // Converting experience to per cent and back isn't exact. Rounding keeps many small steps from ending
    // just before a level's end.
    constexpr float Hair = 0.02f;
    if (std::abs(reached - std::round(reached)) < Hair) reached = std::round(reached);
    int32_t index = 0;
    float before = 0;
    for (; const auto level = Saved().GetBlogLevelInfo(index); ++index) {
        if (reached < level->MaxXp) break;
        before = level->MaxXp;
    }
    const BlogLevelId start(index, 0);
    if (IsMaxProgress(start)) {
        Saved().AddRemainingBlogXp(reached - before);
        Saved().SetProgress(start);
    } else {
        Saved().SetProgress(start + ConvertBlogXpToProgressPercent(reached - before, start));
    }
}

void BlogProgressSubManager::TryAllocateBlogXp() {
    const float remaining = RemainingBlogXp();
    if (IsMaxProgress(CurrentLevelId()) || remaining <= 0) return;
    const UnsaveGroup together;
    Saved().ClearRemainingBlogXp();
    AddBlogXp(remaining);
}

void BlogProgressSubManager::Cheat_ResetBlogProgress() {
    Saved().ResetBlogProgress();
    OnBlogProgressChanged.Fire();
}

// ---- Rewards -----------------------------------------------------------------------------------------

BlogLevelId BlogProgressSubManager::BlogLevelIdFromSubLevelInfo(const BlogSubLevelInfo& subLevelInfo) {
    return BlogLevelId(subLevelInfo.LevelIndex, subLevelInfo.Percent);
}

BlogProgressSubManager::RewardPoints BlogProgressSubManager::GetRewardsFromLevelRange(
    BlogLevelId prevLevel, BlogLevelId curLevel) const {
    RewardPoints passed;
    if (!prevLevel.IsValid() || !curLevel.IsValid() || prevLevel >= curLevel) return passed;
    for (int32_t index = prevLevel.LevelIndex(); index <= curLevel.LevelIndex(); ++index) {
        const auto level = Saved().GetBlogLevelInfo(index);
        if (!level) break;
        for (const BlogSubLevelInfo& point : level->SubLevels) {
            const BlogLevelId at = BlogLevelIdFromSubLevelInfo(point);
            if (prevLevel < at && at <= curLevel) passed.emplace_back(level, &point);
        }
    }
    return passed;
}

// Grants the rewards and remembers the progress as seen in one save, so that an interrupted game can't grant
// them twice.
BlogProgressSubManager::Gifts BlogProgressSubManager::GrantGifts(const RewardPoints& passed) {
    RewardsController& rewards = GameState::Instance().Get<RewardsController>();
    Gifts gifts;
    const UnsaveGroup together;
    for (const auto& point : passed) {
        gifts.push_back(rewards.ConvertRewardInfosToRewardItems(point->RewardInfos, "blog"));
        rewards.ReceiveRewards(gifts.back());
    }
    Saved().OnBlogProgressShown();
    return gifts;
}

static void ReportStage(const BlogSubLevelInfo& point, const RewardsController::Items& items) {
    AnalyticsEvent event{"blog_stage_complete",
                         {{"blog_level", point.LevelIndex},
                          {"blog_level_stage ", point.Index},
                          {"final_reward", point.IsLast}},
                         {}};
    for (const auto& item : items) event.Rewards.push_back(item->ItemInfo());
    Tarvik::EventManager::Fire(event);
}

void BlogProgressSubManager::ShowGifts(BlogLevelId before, const RewardPoints& passed) {
    std::string guestName;
    for (const auto& point : passed)
        for (const RewardItemInfo& reward : point->RewardInfos)
            if (reward.Type == RewardItemType::Visitor) guestName = reward.Name;
    const auto report = [reward = std::to_string(passed.back()->Index + 1)](BlogLevelId levelId,
                                                                            const char* isTaken) {
        TellPublisher("game_awards", {{"activity_id", "Blog"},
                                      {"activity_progress", ProgressText(levelId)},
                                      {"bonus_status", isTaken},
                                      {"reward_id", reward}});
    };
    report(before, "0");
    const auto taken = [report, guestName] {
        report(Saved().PreviousLevelId(), "1");
        if (!guestName.empty()) CommonWindowsHelper::TryShowVisitorsPreviewWindow(guestName);
    };
    if (GameState::Instance().Get<RewardsController>().HasUncollectedRewards(false))
        CommonWindowsHelper::TryShowCommonRewardWindow(Engine::Callback<>(taken),
                                                       "Windows.BlogWindow.GiftTitle");
}

void BlogProgressSubManager::OnBlogProgressShown() {
    const BlogLevelId before = PreviousLevelId();
    const RewardPoints passed = GetRewardsFromLevelRange(before, CurrentLevelId());
    const Gifts gifts = GrantGifts(passed);
    for (size_t i = 0; i < passed.size(); ++i) ReportStage(*passed[i], gifts[i]);
    if (!passed.empty()) ShowGifts(before, passed);
    OnBlogProgressShow.Fire();
}

// ---- Coins that become experience --------------------------------------------------------------------

bool BlogProgressSubManager::ConvertSoftToBlogXp(int32_t& spendSoft, int32_t& addBlogXp) const {
    spendSoft = addBlogXp = 0;
    const auto wallet = CurrencyManager::Instance();
    if (!wallet) return false;
    const BlogEndEpisodeSettings& settings = Saved().EndEpisodeSettings();
    const int32_t spare = wallet->GetCurrencyValue(CurrencyType::Soft) - settings.MinSoftAmount;
    if (spare < 1) return false;
    spendSoft = spare;
    addBlogXp = static_cast<int32_t>(std::ceil(settings.SoftToBlogXpCoef * static_cast<float>(spare)));
    return true;
}

bool BlogProgressSubManager::TryConvertSoftToBlogXp(const Engine::Callback<>& completeAction) {
    int32_t spendSoft, addBlogXp, missing;
    if (!ConvertSoftToBlogXp(spendSoft, addBlogXp)) return false;
    const bool isFirst = !Saved().ConvertSoftToBlogXpShown();
    {
        const UnsaveGroup together;
        if (!CurrencyManager::Instance()->TrySpendCurrency(CurrencyType::Soft, spendSoft, missing, "blog"))
            return false;
        AddBlogXp(static_cast<float>(addBlogXp));
        Saved().OnBlogEndEpisodeWindowShown();
    }
    std::string step0Text, step1Text;
    if (isFirst) {
        step0Text = LocaleController::TranslateFormat("Windows.BlogEndEpisodeWindow.Tutorial.Step_0",
                                                      Saved().EndEpisodeSettings().MinSoftAmount);
        step1Text = LocaleController::Translate("Windows.BlogEndEpisodeWindow.Tutorial.Step_1");
    }
    CommonWindowsHelper::TryShowBlogEndEpisodeWindow(completeAction, spendSoft, addBlogXp, step0Text,
                                                     step1Text);
    return true;
}

}  // namespace Zadodir
