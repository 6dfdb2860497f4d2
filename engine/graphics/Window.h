// The system's window with its OpenGL ES 2 context. A hidden window needs no display.
#pragma once

#include <memory>
#include <string>

namespace Engine {

struct Picture;
class Screen;

class Window {
public:
    // Open and Hidden throw an Error when they fail. Open shrinks a window that is too large for the screen,
    // and chooses the size itself when `width` is 0.
    static std::unique_ptr<Window> Open(const std::string& title, int width, int height);
    static std::unique_ptr<Window> Hidden();
    ~Window();
    // Shows a message before the game has a window of its own. Returns when the player has closed it.
    static void Tell(const std::string& title, const std::string& text);

    void SetIcon(const Picture& icon);
    void Activate() const;
    void MarkExposed() { _exposed = true; }
    void Measure(Screen& screen) const;  // updates size, dots per inch, refresh rate and orientation
    // Whether the window has had an event since the last call, and may need to be drawn again.
    bool TakeExposed();
    void Show(const Screen& screen);  // shows the drawn picture, then waits like Wait
    void Wait(const Screen& screen);  // waits until the next frame is due

private:
    Window(const std::string& title, int width, int height, bool hidden);
    void FitIntoScreen() const;

    void* _window = nullptr;
    void* _context = nullptr;
    bool _exposed = true;
    int _refreshesPerFrame = 1;
    uint64_t _lastShown = 0;
};

}  // namespace Engine
