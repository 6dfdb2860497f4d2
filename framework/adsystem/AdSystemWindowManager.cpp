#include "framework/adsystem/AdSystemWindowManager.h"

#include "engine/assets/Template.h"

namespace Tarvik {

Engine::Ref<IAdWindow> AdSystemWindowManager::LoadAdWindow(IInternalAdSystem& adSystem) {
    if (!_adWindow && !CreateAdWindow(adSystem)) return {};
    _adWindow->DeInit();  // hides a new window, and forgets an advert that is still closing
    return _adWindow;
}

bool AdSystemWindowManager::CreateAdWindow(IInternalAdSystem& adSystem) {
    const auto source = Engine::Assets::Current().Find<Engine::Template>(WindowTemplate);
    if (!source || !source->Get<IAdWindow>()) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemWindowManager.LoadAdWindow: no window found at 'Resources/{0}'",
                            WindowTemplate);
        return false;
    }
    _object = source->Copy();
    _object->SurviveSceneLoads();
    _adWindow = _object->GetBelow<IAdWindow>(Engine::Inactive::Include);
    _adWindow->Validate(adSystem);
    return true;
}

void AdSystemWindowManager::ReleaseAdWindow() {
    if (!_adWindow)
        return _settings.Log(LogType::Error,
                             "Tarvik.AdSystemWindowManager.ReleaseWindow: no window assigned");
    _settings.Log(LogType::Log, "Tarvik.AdSystemWindowManager.ReleaseWindow");
    if (_settings.CacheWindows)
        _adWindow->DeInit();
    else
        DestroyAllWindows();
}

void AdSystemWindowManager::DestroyAllWindows() {
    if (_adWindow) _adWindow->DeInit();  // unmutes the game's sounds, which a clip may have muted
    if (_object) _object->Destroy();
    _adWindow = {};
    _object = {};
}

}  // namespace Tarvik
