#include "engine/graphics/Window.h"

#include <SDL2/SDL.h>

#include "engine/core/Error.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/pictures/Picture.h"

namespace Engine {

static int Watch(void* window, SDL_Event* event) {
    if (event->type == SDL_WINDOWEVENT) static_cast<Window*>(window)->MarkExposed();
    return 0;
}

std::unique_ptr<Window> Window::Open(const std::string& title, int width, int height) {
    return std::unique_ptr<Window>(new Window(title, width, height, false));
}

std::unique_ptr<Window> Window::Hidden() {
    return std::unique_ptr<Window>(new Window("", 16, 16, true));
}

// False when SDL uses a driver whose windows nobody sees.
static bool HasDisplay() {
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy";
}

Window::Window(const std::string& title, int width, int height, bool hidden) {
    auto fail = [](const char* what) { return Error(std::string(what) + ": " + SDL_GetError()); };
    if (hidden && !SDL_WasInit(SDL_INIT_VIDEO)) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");  // needs no display
        // SIGTERM and Ctrl+C end the game. SDL would only tell of them in events, which nobody reads here.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    }
    // The system shows this name, for example among the programs that keep the screen on.
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw fail("There is no display");
    if (!hidden && !HasDisplay() && !SDL_GetHint(SDL_HINT_VIDEODRIVER)) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw Error("There is no display");
    }

    if (!width) {
        SDL_Rect room{};
        SDL_GetDisplayUsableBounds(0, &room);
        height = std::max(768, room.h / 2), width = height * 1366 / 768;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 0);
    uint32_t flags =
        SDL_WINDOW_OPENGL | (hidden ? SDL_WINDOW_HIDDEN : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    SDL_Window* window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    if (window) _context = SDL_GL_CreateContext(window);
    if (!_context) {
        Error failure = fail("No window for OpenGL ES 2 can be had");
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw failure;
    }
    _window = window;
    if (hidden) return;
    if (HasDisplay()) FitIntoScreen();
    SDL_GL_SetSwapInterval(1);
    SDL_AddEventWatch(&Watch, this);
}

// Shrinks and centres the window if it doesn't fit, with its frame, between the desktop's bars.
void Window::FitIntoScreen() const {
    auto* window = static_cast<SDL_Window*>(_window);
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &room) != 0) return;
    int top = 0, left = 0, bottom = 0, right = 0, width = 0, height = 0;
    // The frame may come a moment after the window, or not at all.
    for (int tries = 0; top == 0 && tries < 15; ++tries) {
        SDL_Delay(10);
        SDL_PumpEvents();
        SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    }
    room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
    SDL_GetWindowSize(window, &width, &height);
    const float share =
        std::min(static_cast<float>(room.w) / float(width), static_cast<float>(room.h) / float(height));
    if (share <= 0 || share >= 1) return;
    width = static_cast<int>(float(width) * share), height = static_cast<int>(float(height) * share);
    SDL_SetWindowSize(window, width, height);
    SDL_SetWindowPosition(window, room.x + (room.w - width) / 2, room.y + (room.h - height) / 2);
}

Window::~Window() {
    SDL_DelEventWatch(&Watch, this);
    SDL_GL_DeleteContext(_context);
    SDL_DestroyWindow(static_cast<SDL_Window*>(_window));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Measure(Screen& screen) const {
    auto* window = static_cast<SDL_Window*>(_window);
    int width = 0, height = 0, display = SDL_GetWindowDisplayIndex(window);
    SDL_GL_GetDrawableSize(window, &width, &height);
    if (width != screen.Width() || height != screen.Height()) screen.SetSize(width, height);

    float dots = 0;
    SDL_DisplayMode mode{};
    if (SDL_GetDisplayDPI(display, &dots, nullptr, nullptr) == 0 && dots > 0) screen.DotsPerInch = dots;
    if (SDL_GetCurrentDisplayMode(display, &mode) == 0 && mode.refresh_rate > 0)
        screen.RefreshRate = static_cast<float>(mode.refresh_rate);
    screen.Orientation = SDL_GetDisplayOrientation(display) == SDL_ORIENTATION_LANDSCAPE_FLIPPED
                             ? ScreenOrientation::LandscapeRight
                             : ScreenOrientation::LandscapeLeft;
}

void Window::SetIcon(const Picture& icon) {
    // A Picture begins with its lowest row, an SDL_Surface with its highest.
    const size_t row = static_cast<size_t>(icon.Width) * 4;
    std::vector<uint8_t> pixels(icon.Pixels.size());
    for (int y = 0; y < icon.Height; ++y)
        std::copy_n(&icon.Pixels[row * y], row, &pixels[row * (icon.Height - 1 - y)]);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), icon.Width, icon.Height, 32,
                                                              static_cast<int>(row), SDL_PIXELFORMAT_RGBA32);
    if (!surface) return;
    SDL_SetWindowIcon(static_cast<SDL_Window*>(_window), surface);
    SDL_FreeSurface(surface);
}

void Window::Activate() const {
    SDL_GL_MakeCurrent(static_cast<SDL_Window*>(_window), _context);
}

bool Window::TakeExposed() {
    return std::exchange(_exposed, false);
}

void Window::Show(const Screen& screen) {
    int refreshes = screen.RefreshesPerFrame();
    if (std::exchange(_refreshesPerFrame, refreshes) != refreshes) SDL_GL_SetSwapInterval(refreshes);
    SDL_GL_SwapWindow(static_cast<SDL_Window*>(_window));
    Wait(screen);  // not every system makes the swap wait for the refresh
}

void Window::Tell(const std::string& title, const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), nullptr);
}

void Window::Wait(const Screen& screen) {
    float frame = static_cast<float>(1000 * screen.RefreshesPerFrame()) / screen.RefreshRate;
    uint64_t due = _lastShown + static_cast<uint64_t>(frame), now = SDL_GetTicks64();
    if (now < due) SDL_Delay(static_cast<uint32_t>(due - now));
    _lastShown = std::max(now, due);
}

}  // namespace Engine
