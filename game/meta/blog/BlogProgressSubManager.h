// Converts experience into the blog's progress, and grants the rewards on the way when the player has seen
// that progress.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/blog/BlogLevelId.h"

namespace Zadodir {

class BlogController;
class RewardItem;
struct BlogSubLevelInfo;

// The total experience counts from the first level on. A level begins at its `minXp` and ends at its `maxXp`.
class BlogProgressSubManager final : public BaseSubManager {
public:
    using RewardPoints = std::vector<std::shared_ptr<const BlogSubLevelInfo>>;

    Tarvik::EventBus<> OnBlogProgressChanged;  // fired when experience was added or removed
    Tarvik::EventBus<> OnBlogProgressShow;     // fired when the player has seen the progress

    void Init() { TryAllocateBlogXp(); }
    void DeInit() override;

    // ---- Progress ------------------------------------------------------------------------------------
    BlogLevelId PreviousLevelId() const;  // the progress that the player saw last
    BlogLevelId CurrentLevelId() const;
    float PreviousRemainingBlogXp() const;  // experience beyond the last level
    float RemainingBlogXp() const;
    bool IsAttention() const;  // true if the player has not seen all rewards yet
    bool IsMaxProgress(BlogLevelId blogLevelId) const;
    static bool IsMinProgress(BlogLevelId blogLevelId) { return blogLevelId.FullPercent <= 0; }

    // ---- Experience ----------------------------------------------------------------------------------
    void AddBlogXp(float xp);  // `xp` may be negative
    void TryAllocateBlogXp();  // uses the remaining experience after new levels were added
    void GetMinMaxBlogXp(BlogLevelId blogLevelId, float& minXp, float& maxXp) const;
    float ConvertBlogXpToProgressPercent(float xp, BlogLevelId blogLevelId) const;
    float ConvertProgressPercentToBlogXp(BlogLevelId blogLevelId, float& minXp, float& maxXp) const;
    // The total experience at `blogLevelId`, including the experience beyond the last level.
    float GetFullBlogXpCount(BlogLevelId blogLevelId, float& minXp, float& maxXp) const;
    float GetFullBlogXpCount(BlogLevelId blogLevelId, float remainingBlogXp, float& minXp,
                             float& maxXp) const;

    // ---- Rewards -------------------------------------------------------------------------------------
    static BlogLevelId BlogLevelIdFromSubLevelInfo(const BlogSubLevelInfo& subLevelInfo);
    // The rewards after `prevLevel` and up to `curLevel`, in their order.
    RewardPoints GetRewardsFromLevelRange(BlogLevelId prevLevel, BlogLevelId curLevel) const;
    void OnBlogProgressShown();  // grants and shows the rewards since the player's last look

    // ---- Coins that a finished restaurant leaves -----------------------------------------------------
    // Calculates the amounts without converting.
    bool ConvertSoftToBlogXp(int32_t& spendSoft, int32_t& addBlogXp) const;
    bool TryConvertSoftToBlogXp(const Engine::Callback<>& completeAction);

    void Cheat_ResetBlogProgress();

private:
    // One list for each point of a level.
    using Gifts = std::vector<std::vector<std::shared_ptr<RewardItem>>>;

    static BlogController& Saved();
    void MoveBy(float xp);
    static Gifts GrantGifts(const RewardPoints& passed);
    static void ShowGifts(BlogLevelId before, const BlogSubLevelInfo& last);
};

}  // namespace Zadodir
