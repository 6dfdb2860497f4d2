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

// The catalogue of the windows that WindowManager can open.
struct WindowContentSetup {
    static std::vector<ContentInfo>& All();  // tests can add windows
    static const ContentInfo* Find(std::string_view identifier);
    static std::string GetBundleName(WindowContentType type);
};

// Holds windows that open without being loaded, by the names of their classes.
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

    // Fails if WindowContentSetup doesn't list the window, or if its bundle isn't on the device.
    Engine::Promise<TemplatePtr> LoadWindowFromBundle(const WindowType& type);
    static bool IsEmbedded(const WindowType& type);

    bool IsWindowBundleDownloaded(const WindowType& type);
    Tarvik::IBundlesLoader::BundlePromise DownloadBundleForWindow(const WindowType& type);

    // Loads the windows with IsCached into the WindowCache if their bundles are on the device.
    void PreloadToCache();

    // True from PauseForLoading to UnPause. Meanwhile, the kitchen's clock stands still.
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
