#include "game/analytics/members/EconomyAnalytics.h"

#include <cmath>

#include "engine/core/Join.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/cloud/CloudEvents.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/TimeController.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/ShopEvents.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/daily/DailyRewardController.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/upgrades/UpgradesInfo.h"
#include "game/meta/vanity/VanityItemsController.h"
#include "game/room/tasks/TasksConfig.h"
#include "game/room/tasks/TasksController.h"

namespace Zadodir {

// ---- Coins and gems

static constexpr const char* PayerKey = AnalyticsController::ForceSetPayerStateKey;

void BalanceAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<CurrencyChanged>(this, &BalanceAnalyticsSubController::OnBalanceChanged);
}

void BalanceAnalyticsSubController::PostInit() {
    UpdateUserProperties();
    if (Owner->GetStateKey(PayerKey).empty()) Owner->SetBoolKey(PayerKey, false);
    SetUserProperty("force_set_payer_state", Owner->GetBoolKey(PayerKey));
}

void BalanceAnalyticsSubController::UpdateUserProperties() {
    const CurrencyController& currencies = Get<CurrencyController>();
    SetUserProperty("soft_currency", currencies.GetCurrencyValue(CurrencyType::Soft));
    SetUserProperty("hard_currency", currencies.GetCurrencyValue(CurrencyType::Hard));
    SetUserProperty("prestige_currency", currencies.GetCurrencyValue(CurrencyType::Prestige));
}

void BalanceAnalyticsSubController::OnBalanceChanged(const CurrencyChanged& e) {
    UpdateUserProperties();
    const bool isSoft = e.Type == CurrencyType::Soft;
    if (!Enabled || (!isSoft && e.Type != CurrencyType::Hard)) return;
    if (std::ranges::count(isSoft ? SoftReceivedIgnoreSources : HardReceivedIgnoreSources, e.Reason) > 0)
        return;
    if (e.ChangeAmount >= 1)
        Log({isSoft ? "soft_received" : "hard_received", {{"count", e.ChangeAmount}, {"source", e.Reason}}});
    else
        Log({isSoft ? "spend_soft" : "hard_spent", {{"count", -e.ChangeAmount}, {"reason", e.Reason}}});
}

// ---- Upgrades

static const char* KindOf(const UpgradeInfo& upgrade) {
    return upgrade.IsEfficiencyUpgrade() ? "time" : "cost";
}

void UpgradesAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<Upgrade_DeliveryStart>(this, [this](const Upgrade_DeliveryStart& e) {
        PostInit();
        const UpgradeInfo& upgrade = *e.UpgradeInfo;
        const auto& level =
            upgrade.Levels[static_cast<size_t>(std::clamp(e.UpgradeLevel, 0, upgrade.MaxLevel()))];
        Log({"purchase_upgrade",
             {{"upgrade_name", upgrade.Name},
              {"upgrade_tier", e.UpgradeLevel},
              {"spent_soft", level.PriceSoft},
              {"spent_hard", level.PriceHard},
              {"upgrade_type", KindOf(upgrade)},
              {"reason", "purchase_upgrade"}}});
    });
    Listening.When<Upgrade_DeliveryComplete>(this, [](const Upgrade_DeliveryComplete& e) {
        if (e.PriceHard == 0) return;
        Log({"purchase_skip_time",
             {{"upgrade_name", e.UpgradeInfo->Name},
              {"upgrade_tier", e.UpgradeLevel},
              {"spent_hard", e.PriceHard},
              {"upgrade_type", KindOf(*e.UpgradeInfo)},
              {"reason", "purchase_skip_time"}}});
    });
}

void UpgradesAnalyticsSubController::PostInit() {
    const LevelId level = Get<ProgressController>().MaxProgressLevel();
    const auto percent = [](float part) { return static_cast<int32_t>(std::nearbyint(part * 100)); };
    SetUserProperty("upgrades_spent_for_efficiency",
                    percent(AnalyticsHelper::GetEfficiencyUpgradesPart(level)));
    SetUserProperty("upgrades_spent_for_money", percent(AnalyticsHelper::GetMoneyUpgradesPart(level)));
}

// ---- Rooms

void EpisodeProgressAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<TaskCompleted>(this, [this](const TaskCompleted& e) {
        PostInit();
        Log({"task_completed", {{"task_name", e.Info->Name}, {"stars_spent", e.Info->Price}}});
    });
    Listening.When<EpisodeChanged>(this, [this](const EpisodeChanged& e) {
        PostInit();
        Log({"episode_changed",
             {{"previous_episode", e.PreviousEpisode}, {"current_episode", e.NewEpisode}}});
    });
    Listening.When<Improvement_PremiumPurchased>(this, [](const Improvement_PremiumPurchased& e) {
        Log({"purchase_decor",
             {{"decor_type", e.Name},
              {"selected_option", e.Variant},
              {"spent_hard", e.PriceHard},
              {"reason", "purchase_decor"}}});
    });
}

void EpisodeProgressAnalyticsSubController::PostInit() {
    const std::string episode = Get<ProgressController>().CurrentEpisode().KitchenName;
    SetUserProperty("stars_count", Get<TasksController>().GetTaskPoints(episode));
}

// ---- The blog

void BlogAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<BlogTask_Completed>(this, [this] { PostInit(); });
    Listening.When<BlogTask_CooldownEnded>(this, [this] { PostInit(); });
    Listening.When<BlogProgressChanged>(this, [this] { PostInit(); });
}

void BlogAnalyticsSubController::PostInit() {
    const BlogController& blog = Get<BlogController>();
    SetUserProperty("daily_tasks_completed", blog.CompletedDailiesAmount());
    SetUserProperty("weekly_tasks_completed", blog.CompletedWeekliesAmount());
    if (const auto level = blog.GetBlogLevelInfo(blog.CurrentLevelId().LevelIndex()))
        SetUserProperty("current_blog_level", level->Index);
    if (const auto stage = blog.GetNearestBlogSubLevelInfo())
        SetUserProperty("current_blog_level_stage", stage->Index);
    const Engine::Ref<BlogManager> manager = BlogManager::Instance();
    const Engine::Ref<BlogProgressSubManager> progress = manager ? manager->ProgressManager() : nullptr;
    if (!progress) return;
    float least = 0, most = 0;
    SetUserProperty("current_blog_points",
                    static_cast<int32_t>(progress->GetFullBlogXpCount(blog.CurrentLevelId(), least, most)));
}

// ---- Real money

void PurchasesAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<Purchase_Finished>(this, [this] { PostInit(); });
}

void PurchasesAnalyticsSubController::PostInit() {
    const PurchasesController& purchases = Get<PurchasesController>();
    std::vector<PaymentInfo> payments = purchases.Record().PlayerInfo.Purchases;
    // The payments include gifts, with a price of 0.
    std::erase_if(payments, [](const PaymentInfo& each) { return each.Price <= 0; });
    Engine::DateTime last;
    float dearest = 0, total = 0;
    for (const PaymentInfo& payment : payments) {
        last = std::max(last, payment.Timestamp);
        dearest = std::max(dearest, payment.Price);
        total += payment.Price;
    }
    if (last > Engine::DateTime()) SetUserProperty("last_purchase_date", last.ToText("MM/dd/yyyy HH:mm:ss"));
    if (dearest > 0) SetUserProperty("max_price", dearest);
    if (total > 0) SetUserProperty("total_revenue", total);
    if (!payments.empty()) SetUserProperty("number_of_purchase", static_cast<int32_t>(payments.size()));

    const std::string segments =
        Engine::Join(purchases.GetActiveUserSegments(), ", ", &UserSegmentInfo::Name);
    if (!segments.empty()) SetUserProperty("offer_cohort", segments);

    const Engine::DateTime shown = purchases.Record().StarterPackShowDate;
    const TimeController& time = Get<TimeController>();
    if (shown > Engine::DateTime() && time.IsAvailable())
        SetUserProperty("days_since_starter_pack",
                        static_cast<int32_t>((time.InterpolatedTime() - shown) / Engine::TicksPerDay));
    if (!payments.empty()) SetUserProperty("first_purchase_value", payments.front().Price);
}

// ---- Avatars and frames

void VanityAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    VanityItemsController& looks = Get<VanityItemsController>();
    const auto count = [&looks] {
        SetUserProperty("total_vanity_avatars", static_cast<int32_t>(looks.UnlockedAvatars().size()));
        SetUserProperty("total_vanity_frames", static_cast<int32_t>(looks.UnlockedFrames().size()));
    };
    Listening.When(looks.OnVanityItemUnlocked, this, count);
    Listening.When(looks.OnVanityItemLocked, this, count);
    Listening.When(looks.OnPlayerAppearanceChanged, this, [&looks] {
        SetUserProperty("current_vanity_avatar_id", looks.CurrentAvatar().ToString());
        SetUserProperty("current_vanity_frame_id", looks.CurrentFrame().ToString());
    });
    Listening.When<BrainCloudLoginSuccess>(this, [this] {
        SetUserProperty("vanity_calendar_avatar_crown", Get<DailyRewardController>().CrownLevel());
        SetUserProperty("vanity_tournament_avatar_frame", Get<TournamentsController>().VanityRank());
    });
}

}  // namespace Zadodir
