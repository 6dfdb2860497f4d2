// Where the templates of windows come from, and the windows that are kept ready.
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
    std::string Identifier;  // of the template
    WindowContentType Type = WindowContentType::Embedded;
    bool IsCached = false;
};

// Every window that the game can open.
struct WindowContentSetup {
    static std::vector<ContentInfo>& All();                       // a test may add its own
    static const ContentInfo* Find(std::string_view identifier);  // or nullptr
    static std::string GetBundleName(WindowContentType type);
};

// Keeps one window of a class, switched off, so that its next opening costs nothing.
class WindowCache {
public:
    struct Item {
        Engine::Ref<Engine::Object> SceneObject;
        Engine::Ref<Engine::Component> Component;
    };

    explicit WindowCache(Engine::Ref<WindowCanvas> canvas) : _canvas(canvas) {}

    void Save(const WindowType& type, const Engine::Object& windowTemplate);
    const Item* Load(const WindowType& type);  // nullptr when there is none, or it was destroyed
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

    // Fails for a class that is no window, and while its bundle is not on the device: nothing is fetched now.
    Engine::Promise<TemplatePtr> LoadWindowFromBundle(const WindowType& type);
    static bool IsEmbedded(const WindowType& type);

    bool IsWindowBundleDownloaded(const WindowType& type);
    Tarvik::IBundlesLoader::BundlePromise DownloadBundleForWindow(const WindowType& type);

    // Makes what is kept, as far as its bundles are there.
    void PreloadToCache();

    // The game stands still while a window is on its way.
    bool IsWindowLoading() const { return _isWindowLoading; }
    void PauseForLoading();
    void UnPause();

private:
    Tarvik::IBundlesLoader& _bundlesLoader;
    WindowCache& _cache;
    std::set<std::string> _preloadingTypes;
    bool _isWindowLoading = false;
};

// ---- What can go wrong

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
