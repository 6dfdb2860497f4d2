#include "engine/assets/Asset.h"
#include "engine/assets/AssetFiles.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/platform/Console.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Toggle.h"
#include "framework/events/EventManager.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/rewards/views/RewardEffects.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/CameraWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/SpriteWrapper.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/widgets/ToggleWrapper.h"
#include "tests/support/UiScreen.h"

using namespace Zadodir;
using Engine::Ref;

namespace {

struct OfWrapper : UiScreen, Engine::Referable {
    std::string Heard;

    Engine::Callback<> Hear(std::string what) {
        return {this, [this, what] { Heard += what + " "; }};
    }
};

}  // namespace

TEST_F(OfWrapper, AButtonTellsWhoeverIsSubscribed) {
    ButtonWrapper& button = PlaceButton("button", nullptr, {}, {300, 100})->Owner().Add<ButtonWrapper>();
    Engine::Callback<> first = Hear("first");
    button.AddListener(first);
    button.AddListener(Hear("second"));
    Frames();
    Tap({0, 0});
    button.RemoveListener(first);
    Tap({0, 0});
    EXPECT_EQ(Heard, "first second second ");

    Heard.clear();
    button.RemoveAllAndAddListener(Hear("once"), true);
    Tap({0, 0});
    Tap({0, 0});
    EXPECT_EQ(Heard, "once ");
    button.AddListener(Hear("again"));
    Tap({0, 0});
    EXPECT_EQ(Heard, "once again ");

    Heard.clear();
    button.RemoveAllAndAddListener(
        {this, [&] { Heard += "one ", button.RemoveAllAndAddListener(Hear("two"), true); }}, true);
    for (int i = 0; i < 3; ++i) Tap({0, 0});
    EXPECT_EQ(Heard, "one two ") << "the next step is set by the one before";
}

// A button may appear under a finger that is just tapping, so at first it takes no taps that cost gems.
TEST_F(OfWrapper, AButtonTakesNoGemsBeforeItsPriceCanHaveBeenSeen) {
    const auto gem = std::make_shared<Engine::Sprite>();
    gem->Name = "gem";
    const auto sign = std::make_shared<Engine::Sprite>();  // the gem's sprite in texts
    sign->Name = "icon_resource_hard";
    Engine::Assets::Current().Add(sign);
    const Ref<Engine::Image> back = PlaceImage("back", nullptr, {}, {300, 100});
    const Ref<Engine::Object> button = &back->Owner();
    button->Add<Engine::Button>();
    button->Add<ButtonWrapper>().AddListener(Hear("paid"));
    const Ref<Engine::Image> picture = PlaceImage("picture", button, {}, {50, 50});
    const Ref<Engine::Text> price = &Place("price", button, {}, {50, 50})->Add<Engine::Text>();
    const auto tapTwice = [&] {
        Heard.clear();
        button->SetActive(false);
        Frames();
        button->SetActive(true);
        Frames();
        Tap({0, 0});
        Frames(30);
        Tap({0, 0});
        return Heard;
    };
    EXPECT_EQ(tapTwice(), "paid paid ") << "with coins";
    picture->SetSprite(gem);
    EXPECT_EQ(tapTwice(), "paid ");
    picture->SetSprite(nullptr);
    Engine::ConsoleCapture withoutPictures;
    price->SetText(std::string(TextFormatHelper::Hard) + " 6");
    EXPECT_EQ(tapTwice(), "paid ");
}

// Whoever taps in the kitchen goes on for a moment after a window has opened there.
TEST_F(OfWrapper, AGuardedButtonWaitsForTheEndOfABurstOfTaps) {
    const Ref<Engine::Object> button = &PlaceImage("back", nullptr, {}, {300, 100})->Owner();
    button->Add<Engine::Button>();
    button->Add<ButtonWrapper>().AddListener(Hear("pressed"));
    button->Get<TapGuard>()->GuardsAnything = true;
    constexpr Engine::Vec2 Here{0, 0}, Elsewhere{0, 400};
    struct Tapping {
        const char* What;
        std::vector<Engine::Vec2> Places;
        int FramesBetween;
        bool Presses;
    };
    const Tapping all[] = {
        {"too early", {Here}, 15, false},
        {"once", {Here}, 40, true},
        {"a burst", {Here, Here, Here, Here, Here}, 15, false},
        {"a burst all over the screen", {Elsewhere, Elsewhere, Elsewhere, Here}, 15, false},
        {"a burst without end", std::vector(12, Here), 15, true},
        {"slowly", {Elsewhere, Here}, 30, true},
    };
    for (const Tapping& each : all) {
        SCOPED_TRACE(each.What);
        Heard.clear();
        button->SetActive(false);
        Frames(60);
        button->SetActive(true);
        for (const Engine::Vec2 place : each.Places) {
            Frames(each.FramesBetween);
            Tap(place);
        }
        EXPECT_EQ(Heard != "", each.Presses);
    }
}

TEST_F(OfWrapper, AToggleTellsItsNewState) {
    Ref<Engine::Object> place = &PlaceImage("toggle", nullptr, {}, {300, 100})->Owner();
    place->Add<Engine::Toggle>();
    ToggleWrapper& toggle = place->Add<ToggleWrapper>();
    toggle.RemoveAllAndAddListener({this, [this](bool on) { Heard += on ? "on " : "off "; }});
    Frames();
    Tap({0, 0});
    Tap({0, 0});
    EXPECT_EQ(Heard, "on off ");

    Heard.clear();
    const auto next = [&](bool on) { Heard += on ? "two on " : "two off "; };
    toggle.RemoveAllAndAddListener({this,
                                    [&](bool) {
                                        Heard += "one ", toggle.RemoveAllAndAddListener({this, next}, true);
                                    }},
                                   true);
    for (int i = 0; i < 3; ++i) Tap({0, 0});
    EXPECT_EQ(Heard, "one two off ");
}

TEST_F(OfWrapper, HidingGivesBackTheSizeOfTheTemplate) {
    Ref<Engine::Object> place = &PlaceImage("image", nullptr, {}, {300, 100})->Owner();
    place->SetLocalScale({2, 2, 1});
    ImageWrapper& image = place->Add<ImageWrapper>();
    image.CreateSequence().Append(ScaleTo(place, 5, 1)).Call(Hear("grown"));
    image.ResetSequence();
    EXPECT_FALSE(image.Sequence.IsAlive());
    EXPECT_EQ(place->LocalScale().X, 5);
    EXPECT_EQ(Heard, "") << "only its end counts, not what was to happen there";

    image.Hide();
    EXPECT_EQ(place->LocalScale().X, 2);
    place->SetLocalScale({3, 3, 1});
    image.Hide();
    image.Show();
    EXPECT_EQ(place->LocalScale().X, 3) << "it was hidden before";
    Wrapper::Hide(&image);
    EXPECT_EQ(place->LocalScale().X, 1);
    Wrapper::Hide(nullptr);
}

TEST_F(OfWrapper, ASequenceEndsWithItsWrapper) {
    Ref<Engine::Image> image = PlaceImage("image", nullptr, {}, {300, 100});
    ImageWrapper& wrapper = image->Owner().Add<ImageWrapper>();
    wrapper.CreateSequence().Append(FadeTo(image, 0.5f, 1));
    Frames(2);
    wrapper.Destroy();
    EXPECT_FLOAT_EQ(image->GetColor().A, 0.5f);
}

TEST_F(OfWrapper, NumbersHaveADecimalPoint) {
    Ref<Engine::Text> label = &Place("label", nullptr, {}, {300, 100})->Add<Engine::Text>();
    TextWrapper& text = label->Owner().Add<TextWrapper>();
    text.SetupText(0.5f);
    EXPECT_EQ(label->GetText(), "0.5");
    text.SetupText(-12);
    EXPECT_EQ(label->GetText(), "-12");
    text.SetupText({"1", " / ", "5"});
    EXPECT_EQ(label->GetText(), "1 / 5");
    Place("bare", nullptr, {}, {})->Add<TextWrapper>().SetupText("nobody shows this");
}

TEST_F(OfWrapper, AnImagePulsesForEverOrOnce) {
    Ref<Engine::Image> image = PlaceImage("image", nullptr, {}, {300, 100});
    AlphaAnimationImageWrapper& pulse = image->Owner().Add<AlphaAnimationImageWrapper>();
    const auto alphaAfter = [&](float seconds) {
        Frames(static_cast<int>(seconds * 60));
        return image->GetColor().A;
    };
    EXPECT_NEAR(alphaAfter(1), 0.3f, 0.02f);
    EXPECT_NEAR(alphaAfter(1), 1, 0.02f);
    EXPECT_NEAR(alphaAfter(7), 0.3f, 0.02f);
    pulse.PlayAnimationOnce(Hear("done"));
    EXPECT_NEAR(alphaAfter(1), 0.3f, 0.02f);
    EXPECT_EQ(alphaAfter(4), 0);
    EXPECT_EQ(Heard, "done ");
}

TEST_F(OfWrapper, AMissingSpriteHidesItsObject) {
    Engine::SpriteRenderer& view = Engine::Object::Create("dish")->Add<Engine::SpriteRenderer>();
    SpriteWrapper& dish = view.Owner().Add<SpriteWrapper>();
    auto soup = std::make_shared<Engine::Sprite>();
    const int front = Engine::SortingLayers::Find("Kitchen/Front");
    dish.SetupSprite(soup, "Kitchen/Front", 3);
    dish.SetupSprite(nullptr, "Default", 7);
    EXPECT_FALSE(view.Owner().IsActive());
    EXPECT_EQ(dish.CurrentSprite, soup);
    dish.SetupSprite(soup);
    EXPECT_TRUE(view.Owner().IsActive());
    EXPECT_EQ(view.GetSorting(), (Engine::Sorting{front, 3})) << "nobody wanted another place";
    dish.SetupOrder("Default", 5);
    EXPECT_EQ(view.GetSorting(), (Engine::Sorting{0, 5}));
}

TEST_F(OfWrapper, ACameraHearsWhichLayersToShow) {
    Engine::ConsoleCapture console;
    View->Owner().Add<CameraWrapper>();
    Frames();
    Tarvik::EventManager::Fire(Camera_CullingMask{"UI", false});
    EXPECT_EQ(View->Mask.Bits, ~2u);
    Tarvik::EventManager::Fire(Camera_CullingMask{"no such layer", false});
    EXPECT_EQ(View->Mask.Bits, ~2u);
    EXPECT_EQ(console.Count(Engine::ConsoleLevel::Error), 1);
    Tarvik::EventManager::Fire(Camera_CullingMask{"UI", true});
    EXPECT_EQ(View->Mask.Bits, ~0u);
}

// ---- Skeletons ---------------------------------------------------------------------------------------

namespace {

struct OfSkeletonWrapper : OfWrapper {
    Ref<Engine::Object> Home;
    Ref<UiSkeletonWrapper> Guest;

    void SetUp() override {
        OfWrapper::SetUp();
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "guest.skeleton", R"(
bones
  body
slots
  body
animations
  nod  length=2
    body  turn=[0:0 2:10]
  hop  length=0.5
    body  move=[0:0 0.5:0,40]
)");
        Home = Place("home", nullptr, {}, {100, 100});
        Home->Add<Engine::CanvasGroup>().SetAlpha(0.4f);
        Ref<Engine::Object> place = Place("guest", Home, {}, {100, 100});
        Engine::Skeleton& skeleton = place->Add<Engine::Skeleton>();
        skeleton.SetData(Engine::Assets::Current().Find<Engine::SkeletonData>("guest"));
        Guest = &place->Add<UiSkeletonWrapper>();
        Guest->OnCompleteAnimation.Subscribe(Hear("complete"));
        Guest->OnStartAnimation.Subscribe(Hear("start"));
    }
    void Seconds(float seconds) { Frames(static_cast<int>(seconds * 60)); }
};

}  // namespace

TEST_F(OfSkeletonWrapper, TellsTheFirstEndAfterEachSetUp) {
    Guest->SetupAnimation("hop", true);
    Seconds(3);
    EXPECT_EQ(Heard, "complete ") << "however often it loops";
    Guest->SetupSkeletonData(Guest->SkeletonAsset());
    Seconds(2);
    EXPECT_EQ(Heard, "complete ") << "nothing was set up";
    Guest->AddAnimation("nod", false);
    Seconds(1);
    EXPECT_EQ(Heard, "complete complete ");
    Guest->PlayFirstAnimation(false);
    EXPECT_EQ(Heard, "complete complete start ");
    EXPECT_EQ(Guest->GetMaxTime(), 2) << "that is the nod";
}

TEST_F(OfSkeletonWrapper, APauseKeepsItsSpeed) {
    Guest->SetupAnimation("nod", false);
    Guest->SetupTimeScale(2);
    Guest->SetupPause(true);
    Guest->SetupPause(true);
    Seconds(1);
    EXPECT_EQ(Guest->GetCurrentTime(), 0);
    Guest->SetupPause(false);
    EXPECT_EQ(Heard, "start ");
    EXPECT_EQ(Guest->TimeScale(), 2);
    Seconds(0.5f);
    EXPECT_NEAR(Guest->GetCurrentTime(), 1, 0.05f);

    Guest->SetupPause(true);
    Guest->SetupTimeScale(0.5f);
    EXPECT_EQ(Guest->TimeScale(), 0.5f) << "at once";
    Guest->SetupPause(false);
    EXPECT_EQ(Guest->TimeScale(), 0.5f);
    Guest->SetupTimeScale(3);
    Guest->SetupPause(false);
    EXPECT_EQ(Guest->TimeScale(), 3);
    EXPECT_EQ(Heard, "start ") << "in the middle nothing starts";
}

TEST_F(OfSkeletonWrapper, RewindsWithinItsAnimation) {
    Guest->SetupAnimation("nod", false);
    Guest->RewindToTime(1, 3);
    EXPECT_EQ(Guest->GetCurrentTime(3), -1) << "nothing plays there";
    Guest->RewindToTime(100);
    EXPECT_EQ(Guest->GetCurrentTime(), 2);
    Guest->RewindToTime(-1);
    EXPECT_EQ(Guest->GetCurrentTime(), 0);
    Guest->RewindToEndFrame();
    EXPECT_EQ(Guest->GetCurrentTime(), 2);
    Guest->RewindToStartFrame();
    EXPECT_EQ(Guest->GetCurrentTime(), 0);
}

TEST_F(OfSkeletonWrapper, FadesWithThePanelThroughItsOwnColour) {
    Frames();
    EXPECT_FLOAT_EQ(Guest->Alpha(), 0.4f);
    EXPECT_EQ(Guest->Get<Engine::CanvasGroup>()->Alpha(), 1);
    Home->Get<Engine::CanvasGroup>()->SetAlpha(1);
    Frames();
    EXPECT_EQ(Guest->Alpha(), 1);
}

TEST_F(OfSkeletonWrapper, ARewardMayFlashUnseen) {
    Home->SetActive(false);
    RewardEffect& flash = Home->Add<RewardEffect>();
    flash.Animation = Guest;
    flash.AnimationName = "hop";
    flash.Play();
    EXPECT_EQ(Guest->GetMaxTime(), 0.5f);
}

TEST_F(OfSkeletonWrapper, SaysWhenThereIsNothingToPlay) {
    Engine::ConsoleCapture console;
    UiSkeletonWrapper& empty = Place("empty", nullptr, {}, {})->Add<UiSkeletonWrapper>();
    empty.SetupAnimation("nod", false);
    EXPECT_EQ(empty.GetMaxTime(), -1);
    EXPECT_EQ(console.Count(Engine::ConsoleLevel::Error), 2);
}
