#include "game/ui/windows/WindowManager.h"

#include "engine/assets/Template.h"
#include "engine/input/Input.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/BrothwickContext.h"
#include "game/messages/SceneEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/GoesBack.h"
#include "game/ui/windows/WindowBackground.h"
#include "game/ui/windows/WindowDebugText.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;
using Tarvik::Contains;
using Tarvik::EventManager;
using Tarvik::Log;

WindowManager::WindowManager(Tarvik::IBundlesLoader& bundlesLoader) : _loader(bundlesLoader, _cache) {
    EventManager::Subscribe<Window_StateChanged>(this, &WindowManager::OnWindowStateChanged);
    EventManager::Subscribe<Scene_LoadCompleted>(this, &WindowManager::OnSceneLoadCompleted);
}

// ---- What is open

Ref<WindowController> WindowManager::CurrentWindow() const {
    return _windows.empty() ? nullptr : _windows.back();
}

bool WindowManager::HasWindows() const {
    return CurrentWindow() || !_queue.empty() || !_comingAgain.empty() || _loader.IsWindowLoading();
}

bool WindowManager::HasWindowsWithBackground() const {
    return std::ranges::any_of(_windows, [](const auto& window) { return window && window->WithBackground; });
}

Ref<WindowController> WindowManager::ActiveOf(const WindowType& type) const {
    auto found = std::ranges::find_if(_activeWindows,
                                      [&](const auto& window) { return window && type.In(window->Owner()); });
    return found == _activeWindows.end() ? nullptr : *found;
}

void WindowManager::RemoveActiveWindow(const WindowController& window) {
    std::erase_if(_activeWindows, [&](const auto& each) { return !each || each.Get() == &window; });
}

Ref<WindowBackground> WindowManager::Background() {
    if (!_background) TryLoadWindowBackground();
    return _background;
}

// ---- Opening

void WindowManager::ShowWindow(const WindowType& type, AnyInit init) {
    if (Ref<WindowController> active = ActiveOf(type)) {
        if (active->IsLeaving()) _comingAgain.try_emplace(type.Name, std::move(init));
        return;
    }
    auto reused = std::ranges::find_if(
        _inactiveWindows, [&](const auto& window) { return window && type.In(window->Owner()); });
    if (reused != _inactiveWindows.end()) {
        Object& window = (*reused)->Owner();
        _inactiveWindows.erase(reused);
        return OpenWindow(type, window, init);
    }
    if (!OpenFromCache(type, init)) LoadWindow(type, init);
}

bool WindowManager::OpenFromCache(const WindowType& type, const AnyInit& init) {
    const WindowCache::Item* cached = _cache.Load(type);
    if (!cached) return false;
    OpenWindow(type, *cached->SceneObject, init);
    return true;
}

void WindowManager::OnWindowGone(const WindowController& window) {
    auto next = std::ranges::find_if(
        _comingAgain, [&](const auto& each) { return WindowType{each.first}.In(window.Owner()).IsAlive(); });
    if (next == _comingAgain.end() || !window.CanShow()) return;
    auto [name, init] = std::move(*next);
    _comingAgain.erase(next);
    ShowWindow({name}, std::move(init));
    OpenNext();
}

void WindowManager::LoadWindow(const WindowType& type, const AnyInit& init) {
    if (!_loadingQueue.insert(type.Name).second) return;
    _loader.PauseForLoading();
    Ref<WindowManager> self = this;
    auto finish = [self, type] {
        self->_loadingQueue.erase(type.Name);
        if (self->_loadingQueue.empty()) self->_loader.UnPause();
    };
    _loader.LoadWindowFromBundle(type)
        .Then([self, type, init, finish](const WindowContentLoader::TemplatePtr& loaded) {
            if (!self) return;
            self->InitWindow(type, *loaded->Root(), init);
            finish();
            self->OpenNext();
        })
        .Catch([self, type, finish](const std::exception& failure) {
            if (!self) return;
            Log::TraceErrorFormat(GameLogTag::Window, "WindowManager.LoadWindow({0}): {1}", type.Name,
                                  Tarvik::DescribeException(failure));
            finish();
            self->HandleWindowLoadingError(type);
            self->OpenNext();
        });
}

void WindowManager::InitWindow(const WindowType& type, const Object& windowTemplate, const AnyInit& init) {
    if (!_loadingQueue.contains(type.Name)) return;  // a change of the scene has cancelled the opening
    if (WindowContentLoader::IsEmbedded(type)) {
        _cache.Save(type, windowTemplate);
        OpenFromCache(type, init);
        return;
    }
    if (Ref<Object> window = _canvas->InstantiateNew(windowTemplate)) return OpenWindow(type, *window, init);
    Log::TraceErrorFormat(GameLogTag::Window, "WindowManager.InitWindow({0}): no instance!", type.Name);
}

void WindowManager::OpenWindow(const WindowType& type, Object& window, const AnyInit& init) {
    Ref<WindowController> controller = window.Get<WindowController>();
    if (!controller)
        return Log::TraceErrorFormat(GameLogTag::Window, "WindowManager.OpenWindow({0}): no type!",
                                     type.Name);
    controller->ResetWindow();
    Ref<Engine::Component> component = type.In(window);
    if (!component)
        return Log::TraceErrorFormat(GameLogTag::Window, "WindowManager.OpenWindow({0}): no component!",
                                     type.Name);
    _canvas->Attach(window);
    window.SetActive(true);
    try {
        if (init)
            init(*component);
        else
            controller->Show();
        // Closes a window that `init` has not shown.
        if (controller && controller->State() == WindowState::Hidden && window.IsActive())
            controller->Hide(true);
    } catch (const std::exception& failure) {
        Log::TraceErrorFormat(GameLogTag::Window, "WindowManager.OpenWindow({0}): {1}", type.Name,
                              Tarvik::DescribeException(failure));
        AbandonWindow(controller);
        HandleWindowLoadingError(type);
    }
}

// Hides the window, so that whatever waits for its end, such as the kitchen's clock, goes on.
void WindowManager::AbandonWindow(Ref<WindowController> window) try {
    if (window) window->Hide(true);
} catch (const std::exception& failure) {
    Log::TraceException(failure, true);
}

// Opens the error window, unless it is this one that has failed.
void WindowManager::HandleWindowLoadingError(const WindowType& type) {
    if (type.Name != "ErrorWindow") CommonWindowsHelper::ShowWindowLoadingError();
}

// ---- Waiting

void WindowManager::EnqueueWindow(const WindowType& type, AnyInit init) {
    if (!HasWindows()) return ShowWindow(type, std::move(init));
    if (IsTypeEnqueued(type)) return;
    _queue.push_back({[this, type, init = std::move(init)] { ShowWindow(type, init); }, type});
    EventManager::Fire(Window_WindowEnqueued{type.Name});
}

void WindowManager::ShowOrEnqueueSingleWindow(const WindowType& type, AnyInit init) {
    if (!HasWindows() || _queue.empty()) EnqueueWindow(type, std::move(init));
}

void WindowManager::EnqueueCallback(std::function<void()> callback) {
    if (!callback)
        return Log::TraceError(GameLogTag::Window, "WindowManager.EnqueueCallback: callback is null!");
    if (HasWindows())
        _queue.push_back({std::move(callback), {}});
    else
        callback();
}

bool WindowManager::IsTypeEnqueued(const WindowType& type) const {
    Ref<WindowController> top = CurrentWindow();
    return (top && type.In(top->Owner())) || _comingAgain.contains(type.Name) ||
           Contains(_queue, type, &WindowAction::Type);
}

// ---- Called by the windows

void WindowManager::OnWindowStateChanged(const Window_StateChanged& e) {
    if (e.State == WindowState::Appear)
        OnShow(e.Window, e.Force);
    else if (e.State == WindowState::Disappear ||
             (e.State == WindowState::Hidden && std::ranges::count(_windows, e.Window)))
        OnHide(e.Window);
}

void WindowManager::OnShow(Ref<WindowController> window, bool force) {
    if (Ref<WindowController> top = CurrentWindow(); top && !top->IsSuspended() && top != window)
        top->Suspend();
    std::erase(_windows, window);
    _windows.push_back(window);
    std::erase(_inactiveWindows, window->Window());
    _canvas->SetupLayers(window, Background(), HasWindowsWithBackground(), force);
    EventManager::Fire(Window_TopWindowChanged{window});
    if (_background) _background->Owner().GetOrAdd<TapGuard>()->IgnoreTaps();
}

void WindowManager::OnHide(Ref<WindowController> window) {
    if (Ref<BaseWindow> content = window->Window();
        content && !window->Cached() && !std::ranges::count(_inactiveWindows, content))
        _inactiveWindows.push_back(content);
    auto place = std::ranges::find(_windows, window);
    if (place == _windows.end()) return;
    const bool wasTop = window == _windows.back();
    if (!wasTop)
        Log::TraceErrorFormat(GameLogTag::Window,
                              "WindowManager.OnHide: Try to hide non-top window ({0} instead of {1}).",
                              window->Owner().Name(), _windows.back() ? _windows.back()->Owner().Name() : "");
    _windows.erase(place);

    if (Ref<WindowController> top = CurrentWindow()) {
        if (top->IsSuspended()) top->WakeUp();
        _canvas->SetupLayers(top, Background(), HasWindowsWithBackground(), false);
        EventManager::Fire(Window_TopWindowChanged{top});
        if (_background) _background->Owner().GetOrAdd<TapGuard>()->IgnoreTaps();
        if (wasTop) WindowCanvas::MoveToFirstPlane(&window->Owner());
        return;
    }
    if (_background) {
        bool force = _queue.empty() && (!window->WithBackground || !window->ShowHideAnimation ||
                                        window->ShowHideAnimation->EndAnim == EndAnimType::NoAnim);
        EventManager::Fire(Window_ShowBlur{false, force, window->ApplyColorCorrection});
        _background->Hide(force);
    }
    OpenNext();
}

void WindowManager::OpenNext() {
    const LoadingService& scenes = BrothwickContext::Instance().LoadingService();
    const auto isFree = [&] {
        return !CurrentWindow() && _comingAgain.empty() && !_loader.IsWindowLoading() &&
               !scenes.LoadingInProcess() && !_isClosingAll;
    };
    while (!_queue.empty() && isFree()) {
        WindowAction next = std::move(_queue.front());
        _queue.pop_front();
        try {
            next.Callback();
        } catch (const std::exception& failure) {
            Log::TraceException(failure, true);
        }
    }
}

// ---- Closing

static void SoundClosed() {
    SoundHelper::PlaySound(SoundId("Window_Close"));
}

// False just after a window has opened.
static bool CanHaveSeenWindow(const Ref<WindowBackground>& background) {
    const Ref<TapGuard> guard = background ? background->Get<TapGuard>() : nullptr;
    return !guard || guard->LetsThrough();
}

void WindowManager::TryToHideByBackButton() {
    Ref<WindowController> top = CurrentWindow();
    const Ref<GoesBack> own = top ? top->Get<GoesBack>() : nullptr;
    if ((!own && !IsClosableByBackButton(top)) || !top->IsInteractable() || !CanHaveSeenWindow(_background))
        return;
    SoundClosed();
    if (own)
        own->GoBack();
    else
        top->Hide();
}

void WindowManager::TryToHideByBackgroundClick() {
    Ref<WindowController> top = CurrentWindow();
    if (!top || !top->CanBeHiddenByBackgroundClick() || !CanHaveSeenWindow(_background)) return;
    SoundClosed();
    top->CommonHide();
}

void WindowManager::TryToHideAllWindows(const std::function<void()>& callback) {
    _isClosingAll = true;  // keeps queued windows from opening meanwhile
    try {
        for (Ref<WindowController> top; IsClosableByBackButton(top = CurrentWindow());) {
            top->Hide();
            if (CurrentWindow() == top) break;
        }
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
    }
    _isClosingAll = false;
    if (!_queue.empty()) OpenNextSoon();
    if (callback) callback();
}

// Waits for a moment: at Scene_LoadCompleted the scene still counts as loading, and the callback of
// TryToHideAllWindows may go to another scene.
void WindowManager::OpenNextSoon() {
    Engine::Tasks::Current().CallAfter(this, 0, {this, &WindowManager::OpenNext});
}

// ---- Changes of the scene

void WindowManager::TryLoadWindowBackground() {
    if (_background) return;
    WindowType type = WindowType::Of<WindowBackground>();
    auto take = [self = Ref<WindowManager>(this), type] {
        const WindowCache::Item* cached = self ? self->_cache.Load(type) : nullptr;
        if (!cached || self->_background) return;
        self->_background = cached->Component->As<WindowBackground>();
        self->_background->Init();
        if (Ref<WindowController> top = self->CurrentWindow())
            self->_canvas->SetupLayers(top, self->_background, self->HasWindowsWithBackground(), false);
    };
    if (_cache.Contains(type)) return take();
    _loader.LoadWindowFromBundle(type)
        .Then([self = Ref<WindowManager>(this), type, take](const WindowContentLoader::TemplatePtr& loaded) {
            if (!self) return;
            self->_cache.Save(type, *loaded->Root());
            take();
        })
        .Catch([](const std::exception& failure) {
            Log::TraceErrorFormat(GameLogTag::Window, "WindowManager.TryLoadWindowBackground: {0}",
                                  Tarvik::DescribeException(failure));
        });
}

void WindowManager::RefreshWindows() {
    _loadingQueue.clear();
    _comingAgain.clear();
    _canvas->SetupCanvasLayer();
    _loader.UnPause();
}

void WindowManager::PrepareForSceneLoading() {
    RefreshWindows();
    _loader.PreloadToCache();
}

void WindowManager::RefreshSceneRelatedWindows() {
    RefreshWindows();
    for (const Ref<BaseWindow>& window : std::exchange(_inactiveWindows, {}))
        if (window) window->Owner().Destroy();
}

void WindowManager::OnSceneUnloaded() {
    ForceCleanUp();
    ResetDebugText();
}

void WindowManager::ForceCleanUp() {
    _comingAgain.clear();
    auto killAll = [](const std::vector<Ref<WindowController>>& windows) {
        for (const Ref<WindowController>& window : windows) {
            if (!window) continue;
            window->KillSilently();
            if (!window->Cached()) window->Owner().Destroy();
        }
    };
    killAll(std::exchange(_windows, {}));
    killAll(std::vector(_activeWindows));
    if (_background) _background->Resetup();
}

void WindowManager::OnSceneLoadCompleted(const Scene_LoadCompleted& e) {
    if (e.SceneType == SceneType::EntryPoint || e.SceneType == SceneType::Start) ClearWindowCache();
    if (!_queue.empty()) OpenNextSoon();
}

// ---- Debug text

Ref<WindowDebugText> WindowManager::DebugText() {
    if (!_debugText && _background)
        _debugText = _background->Owner().GetBelow<WindowDebugText>(Engine::Inactive::Include);
    return _debugText;
}

void WindowManager::SetDebugText(std::string_view text) {
    if (DebugText()) DebugText()->SetText(text);
}
void WindowManager::AppendDebugText(std::string_view text) {
    if (DebugText()) DebugText()->Append(text);
}
void WindowManager::AppendDebugLine(std::string_view text) {
    if (DebugText()) DebugText()->AppendLine(text);
}

}  // namespace Zadodir
