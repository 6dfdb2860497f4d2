// Owns the game's windows: the stack of those that are open, and a queue of what has to wait until they have closed.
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

    // ---- Opening. `init` fills the window and shows it; without one it is shown as it is.
    template <class T>
    using Init = std::function<void(T&)>;

    // At once, or as soon as one of this class that is on its way out has gone. Nothing happens while one is open.
    template <class T>
    void ShowWindow(Init<T> init = {}) {
        ShowWindow(WindowType::Of<T>(), Wrap(std::move(init)));
    }
    // When all others have closed. Each class waits at most once.
    template <class T>
    void EnqueueWindow(Init<T> init = {}) {
        EnqueueWindow(WindowType::Of<T>(), Wrap(std::move(init)));
    }
    // The same, but not behind others that wait.
    template <class T>
    void ShowOrEnqueueSingleWindow(Init<T> init = {}) {
        ShowOrEnqueueSingleWindow(WindowType::Of<T>(), Wrap(std::move(init)));
    }
    void EnqueueCallback(std::function<void()> callback);
    // What is on its way now opens by itself, and therefore after what the player asks for meanwhile.
    void LetPlayerGoFirst() { _givingWay = _loadingQueue; }

    // For windows whose class isn't at hand.
    using AnyInit = std::function<void(Engine::Component&)>;
    void ShowWindow(const WindowType& type, AnyInit init = {});
    void EnqueueWindow(const WindowType& type, AnyInit init = {});
    void ShowOrEnqueueSingleWindow(const WindowType& type, AnyInit init = {});
    bool IsTypeEnqueued(const WindowType& type) const;  // or open on top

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
    Engine::Ref<WindowController> CurrentWindow() const;  // the top one
    bool HasWindows() const;                              // open, waiting or on their way
    bool HasWindowsBeforePlayer() const;                  // the same without what lets the player go first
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
    // As a finger would. Where there is a choice, nothing happens; the cross that closes the window is none.
    void PressOnlyButton();
    // From the top, until one that the player may not close. The callback runs at once, and then comes what waits.
    void TryToHideAllWindows(const std::function<void()>& callback = {});
    static bool IsClosableByBackButton(const Engine::Ref<WindowController>& window) {
        return window && window->CanBeHiddenByPlayer();
    }

    // ---- What happens to the scenes below
    void PrepareForSceneLoading();
    void TryLoadWindowBackground();
    void RefreshSceneRelatedWindows();  // another scene has started
    void OnSceneUnloaded();
    void ClearWindowCache() { _cache.ClearCache(); }

    // ---- Lines on the background, for those who look for faults; lost while there is no place for them
    Engine::Ref<WindowDebugText> DebugText();
    void ResetDebugText() { SetDebugText(""); }
    void SetDebugText(std::string_view text);
    void AppendDebugText(std::string_view text);
    void AppendDebugLine(std::string_view text);

    // ---- For the windows themselves
    void AddActiveWindow(Engine::Ref<WindowController> window) { _activeWindows.push_back(window); }
    void RemoveActiveWindow(const WindowController& window);
    void OnWindowGone(const WindowController& window);  // and all who waited for its end know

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
    bool GivesWay(const WindowType& type);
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

    std::vector<Engine::Ref<WindowController>> _activeWindows;  // whose objects are switched on
    std::vector<Engine::Ref<WindowController>> _windows;        // the stack; the top is last
    std::vector<Engine::Ref<BaseWindow>> _inactiveWindows;      // hidden, for reuse in this scene
    std::set<std::string> _loadingQueue;                        // classes whose template is on its way
    std::set<std::string> _givingWay;                           // of these, what opens by itself
    std::map<std::string, AnyInit> _comingAgain;  // classes asked for while one was on its way out
    std::deque<WindowAction> _queue;
    bool _isClosingAll = false;
    Engine::Ref<WindowBackground> _background;
    Engine::Ref<WindowDebugText> _debugText;
};

}  // namespace Zadodir
