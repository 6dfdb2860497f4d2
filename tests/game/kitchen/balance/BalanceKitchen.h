// The fixture of the balance tests: a small kitchen, and the numbers from which its levels are generated.
#pragma once

#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "game/core/configs/DefsController.h"
#include "game/kitchen/balance/AutobalanceController.h"
#include "game/kitchen/balance/BalanceConfigProvider.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

struct BalanceKitchen : PlainGame {
    static constexpr const char* Numbers = R"(
        difficulty_init='0.5' difficulty_min='0' difficulty_max='1' difficulty_step_size='0.05' saved_steps='4'
        hard_level_chance='0' hard_level_chance_hard='0.5' superhard_offset='4'
        steps_handicap_d='0' steps_handicap_dt='1' steps_handicap_l='0' steps_handicap_lt='1' steps_handicap_m='0'
        steps_handicap_mt='1' a_tap_time='0.9' b_tap_time='0.5' c_tap_time='0.5' d_tap_time='4' no_timer_coeff='0.5'
        min_timeperone='3' den_order_a='1.6' den_order_b='0.4' den_order_c='6' den_order_d='0.3' den_variation='0.2'
        wait_multiplier='4.5' spawn_variation='0' wave_height_coeff='1.8' likes_coeff='1.2' combo_money_min='0.2'
        combo_max='0.8' combo_coeff='0.25' combo_timed_multiplier='0.9' max_focus='0.6' focus_ingredient='1.8'
        focus_machine='1.5' focus_length='3' focus_decay_coefficient='0.5' order_queue_rand='0.7'
        min_extra_visitors_m='1' max_extra_visitors_m='3' min_extra_visitors_mt='1' max_extra_visitors_mt='3'
        min_extra_visitors_d='1' max_extra_visitors_d='3' min_extra_visitors_dt='1' max_extra_visitors_dt='3'
        min_extra_visitors_l='1' max_extra_visitors_l='3' min_extra_visitors_lt='1' max_extra_visitors_lt='3'
        modified_dishes_coeff='0.3' combo_extender='0.5' simplifier_offset='0')";

    void SetUp() override {
        Zadodir::GameState::TryCreate();
        ShipNumbers(Numbers);
    }
    static Zadodir::AutobalanceController& Balance() {
        return Zadodir::GameState::Instance().Get<Zadodir::AutobalanceController>();
    }
    static void ShipNumbers(const std::string& numbers) {
        ShipConfig("Main/DefsConfig",
                   "<root><balance like_threshold='0.8' serve_wait_restore='0.5'/><autobalance " + numbers +
                       "/><combo cooldown='5s'><step money='10'/><step money='20'/><step money='30'/>"
                       "<step money='40'/><step money='50'/></combo></root>");
        Zadodir::GameState::Instance().Get<Zadodir::DefsController>().TryRefreshConfig();
        Balance().TryRefreshConfig();
    }
    static void ShipLevels(const std::string& levels, const std::string& extra = {}) {
        ShipKitchen("Harbour", extra + R"(
            <upgrades>
                <upgrade name="Soup"><level food_price="10"/><level food_price="12" recom_level="1"/></upgrade>
                <upgrade name="Pie" open_level="2"><level food_price="15"/><level food_price="20" recom_level="5"/></upgrade>
                <upgrade name="Bread"><level food_price="4"/></upgrade>
                <upgrade name="Pot"><level cook_time="4s" portions="1"/><level cook_time="3s" portions="2" recom_level="4"/></upgrade>
                <upgrade name="Oven" open_level="3"><level cook_time="6s" portions="2"/></upgrade>
            </upgrades>
            <machines><machine name="Pot" upgrade="Pot"/><machine name="Oven" upgrade="Oven"/></machines>
            <foods>
                <food name="Soup_Ready" upgrade="Soup" machine="Pot"/>
                <food name="Pie_Ready" upgrade="Pie" machine="Oven"/>
                <food name="Bread" upgrade="Bread"/>
            </foods>
            <aliases>
                <alias name="Soup"><food name="Soup_Ready"/></alias>
                <alias name="SoupAndBread"><food name="Soup_Ready"/><food name="Bread"/></alias>
                <alias name="Pie"><food name="Pie_Ready"/></alias>
            </aliases>
            <levels>)" + levels + "</levels>");
        Balance().TryRefreshConfig();
    }
};
