/*
 * Plays the ready-made animations on a test screen and looks at positions, sizes and durations as
 * the frames go by. Items fly to a goal, a running sequence is replaced by a new one, and a reward
 * rises and fades.
 */
#include "game/core/basics/TweenHelper.h"

#include "engine/ui/CanvasGroup.h"
#include "tests/support/UiScreen.h"

using namespace Zadodir;
using Engine::Ref;
using Engine::Sequence;

namespace {
struct OfTweenHelper : UiScreen {};
}  // namespace

TEST_F(OfTweenHelper, AnItemFliesToItsGoalAndTakesOnItsSize) {
    Ref<Engine::Object> coin = Place("coin", nullptr, {}, {50, 50});
    Ref<Engine::Object> purse = Place("purse", nullptr, {600, 300}, {50, 50});
    Ref<Engine::Object> tree = Place("tree", nullptr, {0, 500}, {50, 50});
    purse->SetLocalScale({0.5f, 0.5f, 1});

    Sequence seq = TweenHelper::CreateSequence(nullptr).Wait(0.2f);
    TweenHelper::SendItemTo(seq, coin, purse, tree, 2);
    // The flight takes one second and is added after the wait of 0.2. Without a goal nothing is
    // added, so the duration stays the same.
    EXPECT_FLOAT_EQ(seq.Duration(), 1.2f);
    TweenHelper::SendItemTo(seq, coin, nullptr);
    EXPECT_FLOAT_EQ(seq.Duration(), 1.2f);
    // The first 12 frames are for the wait, and 25 more leave the coin in the middle of its
    // flight. A height above 300, the purse's own, shows the detour towards the tree at 500.
    Frames(12 + 25);
    EXPECT_GT(coin->AnchoredPosition().Y, 300) << "it goes round the tree";
    Frames(40);
    EXPECT_NEAR(coin->AnchoredPosition().X, 600, 0.1f);
    EXPECT_NEAR(coin->AnchoredPosition().Y, 300, 0.1f);
    EXPECT_NEAR(coin->LocalScale().X, 0.5f, 0.001f);
}

TEST_F(OfTweenHelper, WhatIsResetStandsAtItsEndAndCallsOnlyIfAsked) {
    int called = 0;
    // Skip has to come first, since the counter isn't reset between the rounds: it must still be 0
    // after Skip and reach 1 after Run.
    for (const auto callbacks : {Engine::Callbacks::Skip, Engine::Callbacks::Run}) {
        Ref<Engine::Object> cup = Place("cup", nullptr, {}, {50, 50});
        Sequence seq = TweenHelper::CreateSequence(nullptr);
        TweenHelper::SendItemToInsert(seq, cup, Place("shelf", nullptr, {0, 200}, {50, 50}), nullptr, 1);
        seq.Call([&called] { ++called; });
        // Keeps hold of the old sequence, because seq refers to the new one after the call. The
        // cup must stand at its goal although no frame has run.
        const Sequence first = seq;
        TweenHelper::ReplaceSequence(nullptr, seq, callbacks);
        EXPECT_NEAR(cup->AnchoredPosition().Y, 200, 0.1f);
        EXPECT_FALSE(first.IsAlive());
        EXPECT_TRUE(seq.IsAlive());
        EXPECT_EQ(called, callbacks == Engine::Callbacks::Run ? 1 : 0);
    }
}

TEST_F(OfTweenHelper, ARewardRisesAndFades) {
    Ref<Engine::Object> star = Place("star", nullptr, {0, 40}, {50, 50});
    auto& group = star->Add<Engine::CanvasGroup>();
    star->SetActive(false);
    // The effect switches the star on by itself, lifts it by 100 from 40 to 140, lets it fade once
    // it is up and switches it off at the end.
    TweenHelper::DoRewardEffect(star, 100);
    Frames(65);
    EXPECT_TRUE(star->IsActive());
    EXPECT_NEAR(star->AnchoredPosition().Y, 140, 0.1f);
    Frames(30);
    EXPECT_LT(group.Alpha(), 0.9f);
    Frames(40);
    EXPECT_FALSE(star->IsActive());
}
