/*
 * Checks that an analytics event is known and carries the expected properties in the expected
 * order. `Check` finds the row with the event's name, then walks the row's keys and the event's
 * properties side by side. It returns an empty text if they fit, or else describes the first
 * problem it meets. Only the names of properties are compared, not their values or types.
 */
#include "game/analytics/AnalyticsEventTable.h"

#include <algorithm>

#include "engine/core/Text.h"

namespace Zadodir {

namespace {

// `Names` lists events, `Keys` their properties in order, both separated by commas. "x?" is an optional
// property, "+rewards" stands for any number of rewards, "+boosters" for any number of used boosters, and "*"
// for any further properties.
struct Row {
    std::string_view Names, Keys;
};

// The compiler joins the pieces, so a key may be split between two of them: "boosts_" and "used"
// make "boosts_used". Where a piece ends with a whole key, the comma must stay.
constexpr std::string_view LevelStart =
    "episode,episode_level_number,level_number,ad_boost,level_kind,+boosters,spent_boosts_in_hard,boosts_"
    "used,event_id?,"
    "attempt";
constexpr std::string_view LevelEnd =
    "reason,level_kind,episode,episode_level_number,level_number,attempt,closeness,+boosters,spent_boosts_in_"
    "hard,"
    "boosts_used,boosts_pre_level_used,boosts_in_level_used,boosts_post_level_used,level_goal,level_type,"
    "level_limit,"
    "difficulty,den_sec,den_order,spawn,balance_wait,balance_timer,combo_level,balance_upgrade_money,"
    "balance_upgrade_efficiency,balance_recommend_upgrade_efficiency,balance_recommend_upgrade_money,ad_"
    "boost,"
    "prestige_score,retry_boost_used?,reason_losed?,reason_quit?,+rewards,event_id?";

// Names and keys are compared exactly as written, so a space after a comma would become part of
// the next one. An empty `Keys` means that the event has no properties.
constexpr Row Table[] = {
    {"first_interaction,fb_disconnect,google_disconnect,apple_disconnect,support_button", ""},
    {"start_session,end_session", "session_time,session_id"},
    {"version_update,config_update", "previous_version,current_version,start_version"},
    {"ab_test_started,ab_test_finished", "ab_test_name,ab_test_group,reason"},
    {"fb_connection,google_connection,apple_connection", "result"},
    {"rate_window", "native,rating?"},
    {"level_start,event_level_start", LevelStart},
    {"level_won,level_losed,level_quit,event_level_won,event_level_losed,event_level_quit", LevelEnd},
    {"no_energy", "count,source"},
    {"purchase_energy", "added_energy,spent_hard,reason"},
    {"purchase_soft", "spent_hard,added_soft,reason"},
    {"soft_received,hard_received", "count,source"},
    {"spend_soft,hard_spent", "count,reason"},
    {"purchase_boost", "spent_hard,added_boosts_in_hard,reason,+rewards"},
    {"purchase_upgrade", "upgrade_name,upgrade_tier,spent_soft,spent_hard,upgrade_type,reason"},
    {"purchase_skip_time", "upgrade_name,upgrade_tier,spent_hard,upgrade_type,reason"},
    {"purchase_decor", "decor_type,selected_option,spent_hard,reason"},
    {"visitor_purchased", "name,price_hard"},
    {"vanity_item_purchased", "type,item_name,price_soft,price_hard"},
    {"vanity_item_received", "type,item_id,reason"},
    {"vanity_item_removed", "type,item_id"},
    {"task_completed", "task_name,stars_spent"},
    {"episode_changed", "previous_episode,current_episode"},
    {"received_chest_task_progress", "reason,episode_name,completed_tasks_count,+rewards"},
    {"daily_gift_received", "reason,dayIndex,+rewards"},
    {"weekly_gift_received", "reason,reward_index,+rewards"},
    {"inbox_reward_received", "reason,message_id,+rewards"},
    // The space at the end of "blog_level_stage " is part of the key.
    {"blog_stage_complete", "blog_level,blog_level_stage ,final_reward,+rewards"},
    {"blog_task_complete", "kind,type,pool_number,ad_watched,+rewards"},
    {"blog_task_skip,blog_task_cooldown_skip", "kind,type,pool_number,ad_watched,price"},
    {"shop_open", "moment_of_need"},
    {"click_buy_button", "product_id,offer_name?,placement?"},
    {"inapp_purchase_received", "product_id?,spent?,source?,reason?,offer_name?,+rewards"},
    {"sale_enabled,sale_window_opened", "offer_name,product_id"},
    {"ad_rewarded_video,ad_interstitial", "type?,daily_watch_count,*"},
    {"ad_interstitial_offline", "*"},
    {"event_start,event_won", "event_id,event_type,start_date"},
    {"event_losed", "event_id,event_type,start_date,closeness"},
    {"event_chest_reward_received", "event_id,event_type,start_date,event_progress,+rewards,reward_type?"},
};

bool IsReward(std::string_view key) {
    return key.starts_with("added_");
}
// "boost_hammer_used" fits, but "boosts_used" doesn't, because its sixth character is "s" and not
// "_". The totals after "+boosters" are therefore left for their own keys.
bool IsBooster(std::string_view key) {
    return key.starts_with("boost_") && key.ends_with("_used");
}

}  // namespace

std::string AnalyticsEventTable::Check(const std::string& eventName,
                                       const Tarvik::AnalyticsProperties& properties) {
    const auto row = std::ranges::find_if(Table, [&](const Row& each) {
        // Compares whole names, so "level_won" isn't found inside "event_level_won".
        return std::ranges::count(Engine::Split(each.Names, ','), std::string_view(eventName)) > 0;
    });
    if (row == std::end(Table)) return "nobody knows this event";

    // `at` is the first property not yet accounted for. It only moves forward, which is what
    // enforces the order.
    auto at = properties.begin();
    // Takes as many fitting properties as follow each other, possibly none. A key placed after
    // "+rewards" in the table must therefore not start with "added_", or it would be swallowed
    // here.
    const auto skip = [&](bool (*fits)(std::string_view)) {
        while (at != properties.end() && fits(at->first)) ++at;
    };
    if (!row->Keys.empty())
        for (std::string_view key : Engine::Split(row->Keys, ',')) {
            // Accepts whatever is left, so keys after "*" would not be checked. The keys before it
            // still count: "ad_rewarded_video" needs its "daily_watch_count".
            if (key == "*") return {};
            if (key == "+rewards") {
                skip(&IsReward);
            } else if (key == "+boosters") {
                skip(&IsBooster);
            } else {
                // An absent optional key leaves `at` where it is, and the same property is tried
                // against the next key. For "rate_window", "native" alone passes; "native"
                // followed by "stars" skips "rating?" and leaves "stars" for the last check.
                const bool mayMiss = key.ends_with('?');
                if (mayMiss) key.remove_suffix(1);
                if (at != properties.end() && at->first == key)
                    ++at;
                else if (!mayMiss)
                    return Engine::Format("\"{0}\" is missing", key);
            }
        }
    // Reports a property left over after the last key. That includes optional ones out of order:
    // if "inapp_purchase_received" has "source" and then "spent", "spent?" is passed over while
    // `at` is on "source", so "spent" is left and reported.
    return at == properties.end() ? "" : Engine::Format("\"{0}\" doesn't belong there", at->first);
}

}  // namespace Zadodir
