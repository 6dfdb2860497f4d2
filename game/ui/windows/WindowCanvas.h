// The two sheets on which all windows lie, whatever scene is open, and the camera that shows them.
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

    // By what its controller says.
    Engine::Ref<Engine::Object> GetWindowRoot(const Engine::Object& window) const;
    Engine::Ref<Engine::Object> InstantiateNew(const Engine::Object& windowTemplate) const;
    void Attach(Engine::Object& window) const;  // in the middle of its root

    // The new top window stands in front, and the background right behind it, if it wants one.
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
