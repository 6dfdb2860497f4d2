// Creates and releases the window in which the advert module shows its adverts.
#pragma once

#include "engine/object/Object.h"
#include "framework/adsystem/IAdWindow.h"

namespace Tarvik {

class AdSystemWindowManager {
public:
    static constexpr const char* WindowTemplate = "AdSystem/AdWindow";

    explicit AdSystemWindowManager(const AdSystemSettings& settings) : _settings(settings) {}

    Engine::Ref<IAdWindow> LoadAdWindow(IInternalAdSystem& adSystem);
    void ReleaseAdWindow();  // hides the window, or destroys it when `CacheWindows` is off
    void DestroyAllWindows();

private:
    bool CreateAdWindow(IInternalAdSystem& adSystem);

    const AdSystemSettings& _settings;
    Engine::Ref<Engine::Object> _object;
    Engine::Ref<IAdWindow> _adWindow;
};

}  // namespace Tarvik
