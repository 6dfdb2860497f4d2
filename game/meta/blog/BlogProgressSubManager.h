// Converts experience into the blog's progress. The rewards on the way are granted when the player has seen
// the progress.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/blog/BlogLevelId.h"

namespace Zadodir {

class BlogController;
class RewardItem;
struct BlogSubLevelInfo;

class BlogProgressSubManager final : public BaseSubManager {
public:
    using RewardPoints = std::vector<std::shared_ptr<const BlogSubLevelInfo>>;

    Tarvik::EventBus<> OnBlogProgressChanged;
    Tarvik::EventBus<> OnBlogProgressShow;  // fired when the progress was shown and its rewards were granted

    void Init() { TryAllocateBlogXp(); }

    // ---- Progress ------------------------------------------------------------------------------------
    BlogLevelId PreviousLevelId() const;  // the progress that the player saw last
    BlogLevelId CurrentLevelId() const;
    float PreviousRemainingBlogXp() const;
    float RemainingBlogXp() const;  // experience beyond the blog's final level
    bool IsAttention() const;       // true if the player has reached rewards that weren't granted yet
    bool IsMaxProgress(BlogLevelId blogLevelId) const;
    static bool IsMinProgress(BlogLevelId blogLevelId) { return blogLevelId.FullPercent <= 0; }

    // ---- Experience ----------------------------------------------------------------------------------
    void AddBlogXp(float xp);  // `xp` may be negative
    void TryAllocateBlogXp();  // uses the remaining experience if new levels were added
    // `minXp` and `maxXp` become the total experience at the start and at the end of the level.
    void GetMinMaxBlogXp(BlogLevelId blogLevelId, float& minXp, float& maxXp) const;
    float ConvertBlogXpToProgressPercent(float xp, BlogLevelId blogLevelId) const;
    float ConvertProgressPercentToBlogXp(BlogLevelId blogLevelId, float& minXp, float& maxXp) const;
    // The total experience at `blogLevelId`, including the experience beyond the final level.
    float GetFullBlogXpCount(BlogLevelId blogLevelId, float& minXp, float& maxXp) const;
    float GetFullBlogXpCount(BlogLevelId blogLevelId, float remainingBlogXp, float& minXp,
                             float& maxXp) const;

    // ---- Rewards -------------------------------------------------------------------------------------
    static BlogLevelId BlogLevelIdFromSubLevelInfo(const BlogSubLevelInfo& subLevelInfo);
    // The points with rewards after `prevLevel`, up to and including `curLevel`.
    RewardPoints GetRewardsFromLevelRange(BlogLevelId prevLevel, BlogLevelId curLevel) const;
    void OnBlogProgressShown();  // grants and shows the rewards since `PreviousLevelId`

    // ---- Coins that become experience ----------------------------------------------------------------
    // Only calculates the amounts. False if the player has no coins to spare.
    bool ConvertSoftToBlogXp(int32_t& spendSoft, int32_t& addBlogXp) const;
    bool TryConvertSoftToBlogXp(const Engine::Callback<>& completeAction);

    void Cheat_ResetBlogProgress();

private:
    // The granted rewards, in one list for each of the `RewardPoints`.
    using Gifts = std::vector<std::vector<std::shared_ptr<RewardItem>>>;

    static BlogController& Saved();
    void MoveBy(float xp);
    static Gifts GrantGifts(const RewardPoints& passed);
    static void ShowGifts(BlogLevelId before, const RewardPoints& passed);
};

}  // namespace Zadodir
