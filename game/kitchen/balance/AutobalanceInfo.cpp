#include "game/kitchen/balance/AutobalanceInfo.h"

namespace Zadodir {

void AutobalanceInfo::Describe(Engine::Fields<AutobalanceInfo>& f) {
    f.Element("autobalance");
    f.Value("difficulty_init", &AutobalanceInfo::DifficultyInit);
    f.Value("difficulty_min", &AutobalanceInfo::DifficultyMin);
    f.Value("difficulty_max", &AutobalanceInfo::DifficultyMax);
    f.Value("difficulty_step_size", &AutobalanceInfo::DifficultyStepSize);
    f.Value("wave_height_coeff", &AutobalanceInfo::WaveHeightCoeff);
    f.Value("hard_level_chance", &AutobalanceInfo::HardLevelChance);
    f.Value("hard_level_chance_hard", &AutobalanceInfo::HardLevelChanceHard);
    f.Value("superhard_offset", &AutobalanceInfo::SuperhardOffset);
    f.Value("wait_multiplier", &AutobalanceInfo::WaitMultiplier);
    f.Value("saved_steps", &AutobalanceInfo::SavedSteps);
    f.Value("steps_handicap_d", &AutobalanceInfo::StepsHandicapDishes);
    f.Value("steps_handicap_dt", &AutobalanceInfo::StepsHandicapDishesTime);
    f.Value("steps_handicap_l", &AutobalanceInfo::StepsHandicapLikes);
    f.Value("steps_handicap_lt", &AutobalanceInfo::StepsHandicapLikesTime);
    f.Value("steps_handicap_m", &AutobalanceInfo::StepsHandicapMoney);
    f.Value("steps_handicap_mt", &AutobalanceInfo::StepsHandicapMoneyTime);
    f.Value("likes_coeff", &AutobalanceInfo::LikesCoef);
    f.Value("den_variation", &AutobalanceInfo::DenOrderVariation);
    f.Value("spawn_variation", &AutobalanceInfo::SpawnVariation);
    f.Value("combo_money_min", &AutobalanceInfo::ComboMoneyMin);
    f.Value("combo_max", &AutobalanceInfo::ComboMax);
    f.Value("combo_coeff", &AutobalanceInfo::ComboCoef);
    f.Value("combo_timed_multiplier", &AutobalanceInfo::ComboTimedMult);
    f.Value("max_focus", &AutobalanceInfo::MaxFocus);
    f.Value("focus_ingredient", &AutobalanceInfo::FocusFood);
    f.Value("focus_machine", &AutobalanceInfo::FocusMachine);
    f.Value("focus_length", &AutobalanceInfo::FocusLength);
    f.Value("focus_decay_coefficient", &AutobalanceInfo::FocusDecayCoef);
    f.Value("order_queue_rand", &AutobalanceInfo::OrderQueueRand);
    f.Value("a_tap_time", &AutobalanceInfo::ATapTime);
    f.Value("b_tap_time", &AutobalanceInfo::BTapTime);
    f.Value("c_tap_time", &AutobalanceInfo::CTapTime);
    f.Value("d_tap_time", &AutobalanceInfo::DTapTime);
    f.Value("den_order_a", &AutobalanceInfo::DenOrderA);
    f.Value("den_order_b", &AutobalanceInfo::DenOrderB);
    f.Value("den_order_c", &AutobalanceInfo::DenOrderC);
    f.Value("den_order_d", &AutobalanceInfo::DenOrderD);
    f.Value("min_extra_visitors_m", &AutobalanceInfo::MinExtraVisitorsPoints);
    f.Value("max_extra_visitors_m", &AutobalanceInfo::MaxExtraVisitorsPoints);
    f.Value("min_extra_visitors_d", &AutobalanceInfo::MinExtraVisitorsDishes);
    f.Value("max_extra_visitors_d", &AutobalanceInfo::MaxExtraVisitorsDishes);
    f.Value("min_extra_visitors_l", &AutobalanceInfo::MinExtraVisitorsLikes);
    f.Value("max_extra_visitors_l", &AutobalanceInfo::MaxExtraVisitorsLikes);
    f.Value("min_extra_visitors_mt", &AutobalanceInfo::MinExtraVisitorsPointsTime);
    f.Value("max_extra_visitors_mt", &AutobalanceInfo::MaxExtraVisitorsPointsTime);
    f.Value("min_extra_visitors_dt", &AutobalanceInfo::MinExtraVisitorsDishesTime);
    f.Value("max_extra_visitors_dt", &AutobalanceInfo::MaxExtraVisitorsDishesTime);
    f.Value("min_extra_visitors_lt", &AutobalanceInfo::MinExtraVisitorsLikesTime);
    f.Value("max_extra_visitors_lt", &AutobalanceInfo::MaxExtraVisitorsLikesTime);
    f.Value("modified_dishes_coeff", &AutobalanceInfo::ModifiedDishesCoef);
    f.Value("no_timer_coeff", &AutobalanceInfo::NoTimerCoef);
    f.Value("combo_extender", &AutobalanceInfo::ComboExtender);
    f.Value("min_timeperone", &AutobalanceInfo::MinTimePerOne);
    f.Value("simplifier_offset", &AutobalanceInfo::SimplifierOffset);
}

}  // namespace Zadodir
