#include "engine/app/SystemEvents.h"

#include <SDL2/SDL.h>

#include "engine/platform/Device.h"
#include "tests/support/UiScreen.h"

using namespace Engine;

namespace {

class OfSystemEvents : public UiScreen {
protected:
    SystemEvents Events;
    void SetUp() override {
        UiScreen::SetUp();
        ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_EVENTS), 0) << SDL_GetError();
        SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
    }
    void TearDown() override { SDL_QuitSubSystem(SDL_INIT_EVENTS); }

    void Push(SDL_Event event) {
        SDL_PushEvent(&event);
        Events.Read();
        Frames();
    }
    static SDL_Event Touch(uint32_t type, SDL_FingerID id, float x, float y) {
        SDL_Event event{};
        event.tfinger = {.type = type, .fingerId = id, .x = x, .y = y};
        return event;
    }
};

}  // namespace

TEST_F(OfSystemEvents, MouseAndFingersBecomePointers) {
    SDL_Event mouse{};
    mouse.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 100, .y = 36};
    Push(mouse);
    EXPECT_EQ(Finger.PointerAt(0).PressPosition, Vec2(100, 1500)) << "the system counts from the top";
    mouse.type = SDL_MOUSEBUTTONUP;
    Push(mouse);
    EXPECT_FALSE(Finger.IsAnythingDown());
    mouse.type = SDL_MOUSEBUTTONDOWN;
    mouse.button.which = SDL_TOUCH_MOUSEID;
    Push(mouse);
    EXPECT_FALSE(Finger.IsAnythingDown()) << "a touch must not count twice";

    Push(Touch(SDL_FINGERDOWN, 77, 0, 0));
    Push(Touch(SDL_FINGERDOWN, 5, 1, 0.5f));
    EXPECT_EQ(Finger.PointerAt(1).Position, Vec2(2731, 768));
    Push(Touch(SDL_FINGERUP, 77, 0, 0));
    EXPECT_TRUE(Finger.PointerAt(1).IsDown && !Finger.PointerAt(0).IsDown);
    Push(Touch(SDL_FINGERDOWN, 78, 0.5f, 0.5f));
    EXPECT_TRUE(Finger.PointerAt(0).IsDown) << "the next finger takes the free place";
}

TEST_F(OfSystemEvents, TheGameStandsStillWhileItsWindowIsAway) {
    auto tell = [&](uint8_t what) {
        SDL_Event window{};
        window.window = {.type = SDL_WINDOWEVENT, .event = what};
        SDL_PushEvent(&window);
        Events.Read();
        return Runtime::Current().IsPaused();
    };
    for (uint8_t back : {SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_MAXIMIZED}) {
        EXPECT_TRUE(tell(SDL_WINDOWEVENT_MINIMIZED));
        EXPECT_FALSE(tell(back));
    }
}

TEST_F(OfSystemEvents, TheScreenMayGoDarkWhileNobodyPlays) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
    Push({});
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    Runtime::Current().SetPaused(true);
    Events.Read();
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
    Runtime::Current().SetPaused(false);
    Events.Read();
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
}

TEST_F(OfSystemEvents, TheWishToQuitReachesTheMainLoop) {
    SDL_Event quit{.type = SDL_QUIT};
    EXPECT_FALSE(Device::Current().IsQuitRequested());
    Push(quit);
    EXPECT_TRUE(Device::Current().IsQuitRequested());
}

// Input::Acceleration is in units of gravity: x to the right of the screen, y up, z out of it.
TEST_F(OfSystemEvents, TiltFollowsTheScreenHoweverThePhoneIsHeld) {
    constexpr float G = SDL_STANDARD_GRAVITY;
    auto tell = [&](float x, float y, float z) {
        SDL_Event tilt{};
        tilt.sensor = {.type = SDL_SENSORUPDATE, .data = {x, y, z}};
        Push(tilt);
        return Finger.Acceleration();
    };
    EXPECT_EQ(tell(0, 0, G), Vec3(0, 0, -1)) << "on its back";
    EXPECT_EQ(Finger.AccelerationCount(), 1);
    EXPECT_EQ(tell(G, 0, 0), Vec3(0, -1, 0)) << "standing, its right side up";
    EXPECT_EQ(tell(0, G, 0), Vec3(1, 0, 0));
    Screen::Current().Orientation = ScreenOrientation::LandscapeRight;
    EXPECT_EQ(tell(-G, 0, 0), Vec3(0, -1, 0)) << "standing, its left side up";
}

TEST(OfScreen, ShowsEveryFrameForWholeRefreshes) {
    struct Case {
        float Refreshes;
        int Syncs, Target, PerFrame;
    } cases[] = {{60, 1, -1, 1}, {60, 1, 30, 2}, {144, 2, 60, 2}, {59, 2, 30, 2},  {120, 0, 60, 2},
                 {30, 1, 60, 1}, {90, 1, 60, 1}, {100, 1, 60, 1}, {165, 2, 60, 2}, {165, 1, 30, 5}};
    Screen screen;
    for (const Case& each : cases) {
        screen.RefreshRate = each.Refreshes;
        screen.VerticalSyncs = each.Syncs;
        screen.TargetFrameRate = each.Target;
        EXPECT_EQ(screen.RefreshesPerFrame(), each.PerFrame) << each.Refreshes << " " << each.Target;
    }
}
