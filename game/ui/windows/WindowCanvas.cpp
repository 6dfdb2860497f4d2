/*
 * Builds one object that outlives scene loads, with a camera and two canvases below it, and places
 * windows there. CreateCanvas has to run first, since Init fills the static camera that UICamera()
 * hands out. GetWindowRoot picks the canvas, InstantiateNew copies a template into it, and
 * SetupLayers then sorts window and background among the children and fires the event for the
 * blur. LateStep keeps the camera's viewport and the scale of resting windows up to date.
 */
#include "game/ui/windows/WindowCanvas.h"

#include "engine/graphics/Layers.h"
#include "engine/object/Scene.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/RectUtils.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/messages/WindowEvents.h"
#include "game/ui/windows/WindowBackground.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowScale.h"

namespace Zadodir {

using namespace Engine;
using Tarvik::Log;

// The place of the windows' camera. It is far away from the scenes, which the camera would show otherwise.
static constexpr Vec3 Place{0, -20000, 0};
static constexpr int CameraDepth = 20;  // in front of rooms and kitchens, behind the loading screens

Ref<WindowCanvas> WindowCanvas::CreateCanvas() {
    Ref<Object> owner = Object::Create("[UICanvas]");
    owner->SurviveSceneLoads();
    WindowCanvas& canvas = owner->Add<WindowCanvas>();
    canvas.Init();
    return &canvas;
}

void WindowCanvas::Init() {
    Owner().SetLayer(Layers::Find("UI"));
    Ref<Object> eye = Object::Create("CanvasCamera", &Owner());
    eye->SetLocalPosition(Place);
    // The camera must exist before AddCanvas is called, because SetupCanvas hands it to each
    // canvas.
    _uiCamera = &eye->Add<Camera>();
    // Without clearing, the windows are drawn over the picture that cameras of a lower depth have
    // left.
    _uiCamera->Clears = false;
    _uiCamera->Depth = CameraDepth;
    _scaledCanvas = AddCanvas("ScaledCanvas", CanvasScaling::Expand);
    _notScaledCanvas = AddCanvas("NotScaledCanvas", CanvasScaling::MatchHeight);
}

Ref<Canvas> WindowCanvas::AddCanvas(std::string_view name, CanvasScaling scaling) {
    Ref<Object> owner = Object::Create(name, &Owner());
    owner->SetLayer(Layers::Find("UI"));
    owner->MakeRect();
    Canvas& canvas = owner->Add<Canvas>();
    canvas.SetScaling(scaling);
    SetupCanvas(canvas);
    return &canvas;
}

void WindowCanvas::SetupCanvas(Canvas& canvas) {
    canvas.SetCamera(_uiCamera);
    canvas.SetPlaneDistance(120);
    canvas.SetSorting({SortingLayers::Find("UI/Front"), 1});
}

void WindowCanvas::SetupCanvasLayer() const {
    SetupCanvas(*_scaledCanvas);
    SetupCanvas(*_notScaledCanvas);
}

// Adapts an open window to a new size of the screen, as when a phone is unfolded.
static void KeepScale(Object& window) {
    const Ref<WindowController> controller = window.Get<WindowController>();
    // A moving window is left to its animation and gets its turn in a later LateStep. Children
    // without a controller keep their scale.
    if (!controller || !controller->IsVisible() || controller->IsMoving()) return;
    const float scale = WindowScale(window);
    if (window.LocalScale().X != scale) window.SetLocalScale({scale, scale, 1});
}

void WindowCanvas::LateStep() {
    // Keeps windows and HUD off the black bars that long screens have beside some scenes.
    Ref<DefaultCamera> scene = DefaultCamera::Instance();
    _uiCamera->Viewport = scene ? scene->Camera()->Viewport : Rect{0, 0, 1, 1};
    // Windows with NotScaled are on the other canvas, so this loop doesn't reach them.
    for (const auto& window : _scaledCanvas->Owner().Children()) KeepScale(*window);
}

Ref<Object> WindowCanvas::GetWindowRoot(const Object& window) const {
    // Works for templates as well as for their copies. An object without a controller belongs to
    // the scaled canvas.
    Ref<WindowController> controller = window.Get<WindowController>();
    const Ref<Canvas>& canvas = controller && controller->NotScaled ? _notScaledCanvas : _scaledCanvas;
    return canvas ? &canvas->Owner() : nullptr;
}

Ref<Object> WindowCanvas::InstantiateNew(const Object& windowTemplate) const {
    Ref<Object> root = GetWindowRoot(windowTemplate);
    if (root) return windowTemplate.Copy(root);
    Log::TraceError(GameLogTag::Window, "WindowCanvas.InstantiateNew: root not found!");
    return nullptr;
}

void WindowCanvas::Attach(Object& window) const {
    RectUtils::UpdateLocalPosition(&window, {}, true);
}

// The background moves to the end of the children first and the window last, so the background
// lands behind the new window but in front of the older ones. The opposite order would cover the
// window.
void WindowCanvas::SetupLayers(Ref<WindowController> window, Ref<WindowBackground> background,
                               bool hasWindowsWithBackground, bool force) const {
    if (!window) return Log::TraceError(GameLogTag::Window, "WindowCanvas.SetupLayers: no window!");
    if (background) {
        Ref<Object> root = GetWindowRoot(window->Owner());
        // The order of children counts only below one parent, so the background follows the window
        // to its canvas.
        if (background->Owner().Parent() != root) background->Owner().SetParent(root, Keep::Local);
        if (window->WithBackground) {
            // A window that appears without an animation gets its background and blur at once too,
            // as they would lag behind it otherwise.
            bool atOnce = force || !window->ShowHideAnimation ||
                          window->ShowHideAnimation->StartAnim == StartAnimType::NoAnim;
            Tarvik::EventManager::Fire(Window_ShowBlur{true, atOnce, window->ApplyColorCorrection});
            background->Show(atOnce);
            MoveToFirstPlane(&background->Owner());
            SetupOrderInLayer(*window, *background);
        } else if (!hasWindowsWithBackground) {
            // If the caller reports another window with a background, neither branch runs, and
            // background and blur stay as they are.
            Tarvik::EventManager::Fire(Window_ShowBlur{false, false, window->ApplyColorCorrection});
            background->Resetup();
        }
    }
    MoveToFirstPlane(&window->Owner());
}

void WindowCanvas::SetupOrderInLayer(const WindowController& window, const WindowBackground& background) {
    if (!background.OverrideCanvas) return;
    Sorting sorting = window.OverrideCanvas ? window.OverrideCanvas->GetSorting() : Sorting{};
    // For a window with order 5, the background gets 4, just behind it. With an order of 0 or less
    // it doesn't override the sorting, and its place among the children decides.
    background.OverrideCanvas->SetOverridesSorting(sorting.Order > 0);
    background.OverrideCanvas->SetSorting({sorting.Layer, sorting.Order - 1});
}

void WindowCanvas::MoveToFirstPlane(Ref<Object> windowOrBackground) {
    // An index beyond the end stands for the last place, which is drawn in front.
    windowOrBackground->SetSiblingIndex(SIZE_MAX);
}

}  // namespace Zadodir
