// Loads the templates of windows, and keeps some windows ready.
#pragma once

#include <map>
#include <set>

#include "framework/bundles/IBundlesLoader.h"
#include "game/ui/UiTypes.h"
#include "game/ui/windows/WindowCanvas.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowType.h"

namespace Zadodir {

struct ContentInfo {
    std::string Identifier;  // the template's name, and the window's class
    WindowContentType Type = WindowContentType::Embedded;
    bool IsCached = false;
};

// The catalogue of all windows that can be opened.
struct WindowContentSetup {
    static std::vector<ContentInfo>& All();  // tests can add windows
    static const ContentInfo* Find(std::string_view identifier);
    static std::string GetBundleName(WindowContentType type);
};

// Keeps one window of each cached class disabled, so that it opens without delay.
class WindowCache {
public:
    struct Item {
        Engine::Ref<Engine::Object> SceneObject;
        Engine::Ref<Engine::Component> Component;
    };

    explicit WindowCache(Engine::Ref<WindowCanvas> canvas) : _canvas(canvas) {}

    void Save(const WindowType& type, const Engine::Object& windowTemplate);
    const Item* Load(const WindowType& type);
    bool Contains(const WindowType& type) const { return _items.contains(type.Name); }
    void ClearCache();

private:
    const Engine::Ref<WindowCanvas> _canvas;
    std::map<std::string, Item> _items;
};

class WindowContentLoader : public Engine::Referable {
public:
    using TemplatePtr = std::shared_ptr<const Engine::Template>;

    WindowContentLoader(Tarvik::IBundlesLoader& bundlesLoader, WindowCache& cache)
        : _bundlesLoader(bundlesLoader), _cache(cache) {}

    // Fails if WindowContentSetup lacks the window, or if its bundle is not on the device: nothing is
    // downloaded here.
    Engine::Promise<TemplatePtr> LoadWindowFromBundle(const WindowType& type);
    static bool IsEmbedded(const WindowType& type);

    bool IsWindowBundleDownloaded(const WindowType& type);
    Tarvik::IBundlesLoader::BundlePromise DownloadBundleForWindow(const WindowType& type);

    // Creates the cached windows whose bundles are on the device.
    void PreloadToCache();

    // The kitchen is paused while a window is loading.
    bool IsWindowLoading() const { return _isWindowLoading; }
    void PauseForLoading();
    void UnPause();

private:
    Tarvik::IBundlesLoader& _bundlesLoader;
    WindowCache& _cache;
    std::set<std::string> _preloadingTypes;
    bool _isWindowLoading = false;
};

// ---- Errors

struct BundleNotReadyException final : Tarvik::WrapperException {
    explicit BundleNotReadyException(const std::string& bundleName)
        : WrapperException("The bundle is not on the device: " + bundleName) {}
};
struct ContentNotFoundException final : Tarvik::WrapperException {
    explicit ContentNotFoundException(const std::string& contentName)
        : WrapperException("WindowContentSetup does not contain setup for type '" + contentName +
                           "'. See WindowManagerInitializer") {}
};

}  // namespace Zadodir
