// Turns experience into the blog's levels, and hands out what lies on the way once the player has seen it passed.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/blog/BlogLevelId.h"

namespace Zadodir {

class BlogController;
class RewardItem;
struct BlogSubLevelInfo;

// Experience counts from the first level on; a level lies between two amounts of it, minXp and maxXp.
class BlogProgressSubManager final : public BaseSubManager {
public:
    using RewardPoints = std::vector<std::shared_ptr<const BlogSubLevelInfo>>;

    Tarvik::EventBus<> OnBlogProgressChanged;  // there is more experience, or less
    Tarvik::EventBus<> OnBlogProgressShow;     // the player has seen it

    void Init() { TryAllocateBlogXp(); }
    void DeInit() override;

    // ---- Where the blog stands -----------------------------------------------------------------------
    BlogLevelId PreviousLevelId() const;  // as the player saw it last
    BlogLevelId CurrentLevelId() const;
    float PreviousRemainingBlogXp() const;  // beyond the last level
    float RemainingBlogXp() const;
    bool IsAttention() const;  // rewards wait to be seen
    bool IsMaxProgress(BlogLevelId blogLevelId) const;
    static bool IsMinProgress(BlogLevelId blogLevelId) { return blogLevelId.FullPercent <= 0; }

    // ---- Experience ----------------------------------------------------------------------------------
    void AddBlogXp(float xp);  // or takes some
    void TryAllocateBlogXp();  // what lay beyond the last level, when there are more levels now
    void GetMinMaxBlogXp(BlogLevelId blogLevelId, float& minXp, float& maxXp) const;
    float ConvertBlogXpToProgressPercent(float xp, BlogLevelId blogLevelId) const;
    float ConvertProgressPercentToBlogXp(BlogLevelId blogLevelId, float& minXp, float& maxXp) const;
    // All of it at that point.
    float GetFullBlogXpCount(BlogLevelId blogLevelId, float& minXp, float& maxXp) const;
    float GetFullBlogXpCount(BlogLevelId blogLevelId, float remainingBlogXp, float& minXp,
                             float& maxXp) const;

    // ---- Rewards -------------------------------------------------------------------------------------
    static BlogLevelId BlogLevelIdFromSubLevelInfo(const BlogSubLevelInfo& subLevelInfo);
    // After the first and up to the second, in their order.
    RewardPoints GetRewardsFromLevelRange(BlogLevelId prevLevel, BlogLevelId curLevel) const;
    void OnBlogProgressShown();  // grants those on the way, and shows them

    // ---- Coins that a finished restaurant leaves -----------------------------------------------------
    bool ConvertSoftToBlogXp(int32_t& spendSoft, int32_t& addBlogXp) const;  // what would become of them
    bool TryConvertSoftToBlogXp(const Engine::Callback<>& completeAction);

    void Cheat_ResetBlogProgress();

private:
    using Gifts = std::vector<std::vector<std::shared_ptr<RewardItem>>>;  // of each point

    static BlogController& Saved();
    void MoveBy(float xp);
    static Gifts GrantGifts(const RewardPoints& passed);
    static void ShowGifts(BlogLevelId before, const BlogSubLevelInfo& last);
};

}  // namespace Zadodir
