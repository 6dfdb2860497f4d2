/*
 * Taps places in a kitchen and checks what the rhythm of the taps means: quick ones ask to throw
 * food away, after two or three taps depending on TripleTapController. The other tests cover the
 * shake after a useless tap and when the triple tap is offered to the player.
 */
#include "game/kitchen/places/TapListener.h"

#include "framework/events/EventManager.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

struct OfTaps : RestaurantGame {
    int Taps = 0, ThrownAway = 0;

    // Taps the pan after each of these pauses, in hundredths of a second.
    void Play(const std::vector<int>& pauses) {
        Taps = ThrownAway = 0;
        Engine::Ref<TapListener> pan = Find("Pan")->Get<TapListener>();
        // Play runs several times on one pan. Taps still matches the number of taps, so
        // subscribing again doesn't count double.
        pan->OnTap.Subscribe(this, &OfTaps::OnTap);
        pan->OnTryToThrowAway.Subscribe(this, &OfTaps::OnThrow);
        // Keeps the first tap from forming a pair with the last one of the case before.
        Run(1);
        for (int pause : pauses) {
            if (pause) Game.Frame(pause / 100.f);
            pan->PointerReleased({});
        }
    }
    void OnTap() { ++Taps; }
    void OnThrow() { ++ThrownAway; }
};

}  // namespace

TEST_F(OfTaps, QuickOnesThrowAway) {
    // A gap of 0.25 s makes a pair, 0.31 s doesn't. Taps that have thrown something away are used
    // up: three quick ones hold one pair, four hold two. With triple taps, a gap of 0.4 s starts
    // the count again.
    const struct {
        bool Triple;
        std::vector<int> Pauses;
        int ThrownAway;
    } cases[] = {
        {false, {0, 25}, 1}, {false, {0, 31}, 0},    {false, {0, 20, 20}, 1},    {false, {0, 20, 20, 20}, 2},
        {true, {0, 20}, 0},  {true, {0, 20, 20}, 1}, {true, {0, 20, 40, 20}, 0},
    };
    for (bool triple : {false, true}) {
        OpenRoom("Table");
        GameState::Instance().Get<TripleTapController>().SetEnabled(triple);
        OpenKitchen("Pan + TapListener multi_taps=true");
        for (const auto& each : cases) {
            if (each.Triple != triple) continue;
            Play(each.Pauses);
            EXPECT_EQ(ThrownAway, each.ThrownAway) << testing::PrintToString(each.Pauses);
            EXPECT_EQ(Taps, static_cast<int>(each.Pauses.size())) << "each is a tap as well";
        }
    }
}

TEST_F(OfTaps, WhatHasNothingToGiveShakesALittle) {
    OpenKitchen("Pan + TapListener\nCup + TapListener");
    const Engine::Ref<Engine::Object> pan = Find("Pan"), cup = Find("Cup");
    // The event doesn't say which place was tapped. It fires during the pan's own tap, and so the
    // pan alone shakes.
    const auto refuse = [] { Tarvik::EventManager::Fire(Kitchen_TapInVain{}); };
    pan->Get<TapListener>()->OnTap.Subscribe(this, refuse);
    pan->Get<TapListener>()->PointerReleased({});
    Run(0.04f);
    EXPECT_NE(pan->LocalPosition().X, 0);
    EXPECT_EQ(cup->LocalPosition().X, 0) << "nobody has touched it";
    Run(1);
    EXPECT_EQ(pan->LocalPosition().X, 0);
}

TEST_F(OfTaps, ThreeAreOfferedToThoseWhoLoseLevelsByTwo) {
    OpenKitchen("Pan");
    TripleTapController& taps = GameState::Instance().Get<TripleTapController>();
    std::vector<int> offered;
    for (int lost = 1; lost <= 16; ++lost) {
        Tarvik::EventManager::Fire(LevelAttempt_LimitViolated{LevelLimitType::burn});
        Tarvik::EventManager::Fire(LevelAttempt_LimitViolated{LevelLimitType::trash});
        if (taps.ShouldShowTripleTapWindow()) offered.push_back(lost);
        // Called in every round, whether or not the window was due.
        taps.OnTutorialWasShown();
    }
    EXPECT_EQ(offered, std::vector<int>({1, 15}));

    // Having had it switched on once is enough to end the offers, even after it is switched off
    // again.
    taps.SetEnabled(true);
    taps.SetEnabled(false);
    for (int lost = 17; lost <= 32; ++lost) taps.OnTrashLimitViolated();
    EXPECT_FALSE(taps.ShouldShowTripleTapWindow()) << "they know it by now";
}
