// Opens and closes windows. Keeps a stack of the open ones, and a queue of those that wait until all have
// closed.
#pragma once

#include <deque>
#include <set>

#include "engine/core/Service.h"
#include "game/ui/windows/WindowContentLoader.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

class WindowBackground;
class WindowDebugText;
struct Scene_LoadCompleted;
struct Window_StateChanged;

class WindowManager final : public Engine::Service<WindowManager>, public Engine::Referable {
public:
    explicit WindowManager(Tarvik::IBundlesLoader& bundlesLoader);

    // ---- Opening. `init` sets the window up and shows it; without it, the window is just shown.
    template <class T>
    using Init = std::function<void(T&)>;

    // Opens the window. If it is just closing, it opens again afterwards; if it is on the screen already,
    // nothing happens.
    template <class T>
    void ShowWindow(Init<T> init = {}) {
        ShowWindow(WindowType::Of<T>(), Wrap(std::move(init)));
    }
    // Opens the window when all others have closed. Does nothing if the window is on top or already waits.
    template <class T>
    void EnqueueWindow(Init<T> init = {}) {
        EnqueueWindow(WindowType::Of<T>(), Wrap(std::move(init)));
    }
    // Like EnqueueWindow, but does nothing if the queue isn't empty.
    template <class T>
    void ShowOrEnqueueSingleWindow(Init<T> init = {}) {
        ShowOrEnqueueSingleWindow(WindowType::Of<T>(), Wrap(std::move(init)));
    }
    void EnqueueCallback(std::function<void()> callback);

    // For windows whose header isn't included.
    using AnyInit = std::function<void(Engine::Component&)>;
    void ShowWindow(const WindowType& type, AnyInit init = {});
    void EnqueueWindow(const WindowType& type, AnyInit init = {});
    void ShowOrEnqueueSingleWindow(const WindowType& type, AnyInit init = {});
    // True if a window of this type is on top or waits to open.
    bool IsTypeEnqueued(const WindowType& type) const;

    template <class T>
    Tarvik::IBundlesLoader::BundlePromise PreloadWindowBundle() {
        return PreloadWindowBundle(WindowType::Of<T>());
    }
    Tarvik::IBundlesLoader::BundlePromise PreloadWindowBundle(const WindowType& type) {
        return _loader.DownloadBundleForWindow(type);
    }
    template <class T>
    bool IsWindowBundleLoaded() {
        return IsWindowBundleLoaded(WindowType::Of<T>());
    }
    bool IsWindowBundleLoaded(const WindowType& type) { return _loader.IsWindowBundleDownloaded(type); }

    // ---- What is open
    Engine::Ref<WindowController> CurrentWindow() const;
    bool HasWindows() const;  // true if a window is open, waiting or loading
    bool IsQueueEmpty() const { return _queue.empty(); }
    bool HasWindowsWithBackground() const;
    template <class T>
    Engine::Ref<T> ActiveWindow() const {
        for (const Engine::Ref<WindowController>& window : _activeWindows)
            if (Engine::Ref<T> found = window ? window->Get<T>() : nullptr) return found;
        return nullptr;
    }
    template <class T>
    bool HasActiveWindow() const {
        return ActiveWindow<T>().IsAlive();
    }
    Engine::Ref<WindowBackground> Background();

    // ---- Closing
    void TryToHideByBackButton();
    void TryToHideByBackgroundClick();
    // Closes windows from the top until it meets one that the player may not close. Then calls `callback`.
    void TryToHideAllWindows(const std::function<void()>& callback = {});
    static bool IsClosableByBackButton(const Engine::Ref<WindowController>& window) {
        return window && window->CanBeHiddenByPlayer();
    }

    // ---- Changes of the scene
    void PrepareForSceneLoading();
    void TryLoadWindowBackground();
    void RefreshSceneRelatedWindows();  // called at the start of each scene
    void OnSceneUnloaded();
    void ClearWindowCache() { _cache.ClearCache(); }

    // ---- Debug text on the background; ignored while there is no background
    Engine::Ref<WindowDebugText> DebugText();
    void ResetDebugText() { SetDebugText(""); }
    void SetDebugText(std::string_view text);
    void AppendDebugText(std::string_view text);
    void AppendDebugLine(std::string_view text);

    // ---- Called by the windows
    void AddActiveWindow(Engine::Ref<WindowController> window) { _activeWindows.push_back(window); }
    void RemoveActiveWindow(const WindowController& window);
    // Opens the window again if that was asked for while it was closing.
    void OnWindowGone(const WindowController& window);

private:
    struct WindowAction {
        std::function<void()> Callback;
        std::optional<WindowType> Type;
    };

    template <class T>
    static AnyInit Wrap(Init<T> init) {
        if (!init) return {};
        return [init = std::move(init)](Engine::Component& window) { init(static_cast<T&>(window)); };
    }

    Engine::Ref<WindowController> ActiveOf(const WindowType& type) const;
    bool OpenFromCache(const WindowType& type, const AnyInit& init);
    void LoadWindow(const WindowType& type, const AnyInit& init);
    void InitWindow(const WindowType& type, const Engine::Object& windowTemplate, const AnyInit& init);
    void OpenWindow(const WindowType& type, Engine::Object& window, const AnyInit& init);
    static void AbandonWindow(Engine::Ref<WindowController> window);
    void HandleWindowLoadingError(const WindowType& type);
    void OpenNext();
    void OpenNextSoon();

    void OnWindowStateChanged(const Window_StateChanged& e);
    void OnShow(Engine::Ref<WindowController> window, bool force);
    void OnHide(Engine::Ref<WindowController> window);
    void OnSceneLoadCompleted(const Scene_LoadCompleted& e);
    void RefreshWindows();
    void ForceCleanUp();

    const Engine::Ref<WindowCanvas> _canvas = WindowCanvas::CreateCanvas();
    WindowCache _cache{_canvas};
    WindowContentLoader _loader;

    std::vector<Engine::Ref<WindowController>> _activeWindows;  // windows whose objects are active
    std::vector<Engine::Ref<WindowController>> _windows;        // the open windows; the one on top is last
    std::vector<Engine::Ref<BaseWindow>> _inactiveWindows;  // hidden windows, kept for reuse in this scene
    std::set<std::string> _loadingQueue;
    // Windows that open again when they have closed, by the names of their classes.
    std::map<std::string, AnyInit> _comingAgain;
    std::deque<WindowAction> _queue;
    bool _isClosingAll = false;
    Engine::Ref<WindowBackground> _background;
    Engine::Ref<WindowDebugText> _debugText;
};

}  // namespace Zadodir
