// Draws what the active cameras show, into the window if there is one.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Service.h"
#include "engine/graphics/Drawable.h"
#include "engine/graphics/pictures/Picture.h"

namespace Engine {

class Camera;
class GraphicsDevice;
class DrawList;
class Window;
struct Target;

class Renderer : public Service<Renderer> {
public:
    Renderer();
    ~Renderer();

    // Opens a window that shows the frames from now on. Throws an Error if that fails.
    void OpenWindow(const std::string& title, int width, int height);
    void SetIcon(const Picture& icon);

    void Frame();
    // Without a window, only one of `LooksEvery` frames is processed: enough to tell components what comes into view,
    // and to report what can't be drawn.
    int LooksEvery = 1;
    static constexpr int Seldom = 6;  // value of LooksEvery for runs in which nobody looks at the pictures

    // Draws the screen as it is at this moment. Needs no display.
    Picture ReadFrame();
    void Shot(const std::string& path);  // saves ReadFrame() as a PNG file

    struct Counts {
        size_t Drawables = 0;
        size_t Shown = 0;  // drawables that a camera shows; counted twice for two cameras
        size_t Vertices = 0;
        size_t DrawCalls = 0;
        bool Changed = false;
    };
    const Counts& LastFrame() const { return _counts; }

    // The active cameras, in the order in which they were switched on.
    const std::vector<Camera*>& Cameras() const { return _cameras; }

private:
    friend class Camera;

    struct Item {
        Drawable* What;
        Object* Owner;
        uint64_t Place;  // sorting layer and order as one number
        bool Draws;      // false: the drawable is switched off, and listed only for VisibleChanged
        bool Watched;
        bool Seen;
    };

    void Add(Camera& camera) { _cameras.push_back(&camera); }
    void Remove(Camera& camera) { std::erase(_cameras, &camera); }
    std::shared_ptr<Sprite> Snapshot(Camera& camera, int width, int height);

    void Update();
    void SortItems();
    void Collect(Object& object);
    bool Look(Camera& camera);
    size_t List(Camera& camera, Rect seen, DrawList& list);  // returns how many drawables the camera shows
    void TellWatchers();

    GraphicsDevice& GetDevice();
    void Draw(const Target* target);
    void DrawBlurred(Camera& camera, const Target* target);

    std::vector<Camera*> _cameras;
    std::vector<Camera*> _inOrder;  // cameras in drawing order
    std::vector<Item> _items;       // back to front
    uint32_t _treeVersion = 0, _sortingVersion = 0;
    uint32_t _materialChanges = 0, _textureChanges = 0;
    bool _pixelsChanged = true;  // a texture or material has changed, so blurred pictures are out of date
    int _framesUnseen = 0;
    bool _drawAgain = false;  // ReadFrame has seen a change that the window may not show yet
    Counts _counts;

    std::unique_ptr<Window> _window;
    std::unique_ptr<GraphicsDevice> _device;
    std::unique_ptr<Target> _page;  // the render target of ReadFrame
};

}  // namespace Engine
