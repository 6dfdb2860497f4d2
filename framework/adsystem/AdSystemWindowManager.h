// Keeps the one window in which all adverts are shown. It outlives the scenes.
#pragma once

#include "engine/object/Object.h"
#include "framework/adsystem/IAdWindow.h"

namespace Tarvik {

class AdSystemWindowManager {
public:
    static constexpr const char* WindowTemplate = "AdSystem/AdWindow";

    explicit AdSystemWindowManager(const AdSystemSettings& settings) : _settings(settings) {}

    // Absent when the window's template is missing.
    Engine::Ref<IAdWindow> LoadAdWindow(IInternalAdSystem& adSystem);
    void ReleaseAdWindow();  // hides the window until the next advert, or destroys it, as the settings say
    void DestroyAllWindows();

private:
    bool CreateAdWindow(IInternalAdSystem& adSystem);

    const AdSystemSettings& _settings;
    Engine::Ref<Engine::Object> _object;
    Engine::Ref<IAdWindow> _adWindow;
};

}  // namespace Tarvik
