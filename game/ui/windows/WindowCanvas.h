// The two canvases and the camera of the windows, which persist across scenes.
#pragma once

#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"

namespace Zadodir {

class WindowBackground;
class WindowController;

class WindowCanvas final : public Engine::Component {
public:
    static Engine::Ref<WindowCanvas> CreateCanvas();
    static Engine::Ref<Engine::Camera> UICamera() { return _uiCamera; }

    // The parent of the window: the scaled canvas, or the other one if the window's controller says
    // NotScaled.
    Engine::Ref<Engine::Object> GetWindowRoot(const Engine::Object& window) const;
    Engine::Ref<Engine::Object> InstantiateNew(const Engine::Object& windowTemplate) const;
    void Attach(Engine::Object& window) const;  // puts the window in the middle of its canvas

    // Puts the new top window in front of the others, and adapts the background and the blur to it.
    void SetupLayers(Engine::Ref<WindowController> window, Engine::Ref<WindowBackground> background,
                     bool hasWindowsWithBackground, bool force) const;
    static void MoveToFirstPlane(Engine::Ref<Engine::Object> windowOrBackground);
    void SetupCanvasLayer() const;

    void LateStep() override;

private:
    void Init();
    Engine::Ref<Engine::Canvas> AddCanvas(std::string_view name, Engine::CanvasScaling scaling);
    static void SetupCanvas(Engine::Canvas& canvas);
    static void SetupOrderInLayer(const WindowController& window, const WindowBackground& background);

    static inline Engine::Ref<Engine::Camera> _uiCamera;

    Engine::Ref<Engine::Canvas> _scaledCanvas, _notScaledCanvas;
};

}  // namespace Zadodir
