// The system's window with its OpenGL ES 2 context. A hidden one only draws pictures and needs no display.
#pragma once

#include <memory>
#include <string>

namespace Engine {

struct Picture;
class Screen;

class Window {
public:
    // Open and Hidden throw an Error when there is no display or no OpenGL ES 2. A window that is too large for the
    // screen shrinks in proportion; without a width it gets a readable size.
    static std::unique_ptr<Window> Open(const std::string& title, int width, int height);
    static std::unique_ptr<Window> Hidden();
    ~Window();
    // Shows a message before the game has a window of its own. Returns when the player has closed it.
    static void Tell(const std::string& title, const std::string& text);

    void SetIcon(const Picture& icon);
    void Activate() const;  // directs all drawing to this window
    void MarkExposed() { _exposed = true; }
    void Measure(Screen& screen) const;  // updates the screen's size and the like
    bool TakeExposed();                  // whether the system has lost the shown picture since the last call
    void Show(const Screen& screen);     // shows the drawn picture when the next frame is due
    void Wait(const Screen& screen);     // waits as long as Show would have taken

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
