#include "engine/app/SystemEvents.h"

#include <SDL2/SDL.h>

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
        EXPECT_TRUE(Events.Read());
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

TEST_F(OfSystemEvents, TheWishToQuitIsToldOnce) {
    int told = 0;
    Game.Quitting.Add([&] { ++told; });
    SDL_Event quit{.type = SDL_QUIT};
    SDL_PushEvent(&quit);
    SDL_PushEvent(&quit);
    EXPECT_FALSE(Events.Read());
    EXPECT_EQ(told, 1);
}
