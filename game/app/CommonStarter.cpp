#include "game/core/scenes/CommonStarter.h"

#include "engine/app/Runtime.h"
#include "engine/platform/Device.h"
#include "game/ads/AdvertisementManager.h"
#include "game/app/LoadingStarter.h"
#include "game/core/configs/Configs.h"
#include "game/core/scenes/DebugPanel.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/meta/account/AuthManager.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::DevicePlatform;
using Engine::Screen;

void SceneStarter::Created() {
    if (!Configs::IsProd()) {
        ApplyScaling();
        if (DebugPanel::Prepare) DebugPanel::Prepare();
    }
    GameState::TryCreate();
    Engine::Input::Current().SetMultiTouch(true);
}

void SceneStarter::Started() {
    SetupDevice();
    if (WindowManager::Exists()) WindowManager::Current().RefreshSceneRelatedWindows();
    Init();
}

void SceneStarter::DeInit() {
    CallbackHandler.Destroy();
    if (GameState::HasInstance()) GameState::Instance().ManagerResolver().UnregSceneScopedManagers(this);
    // After a loading screen, the next scene may have opened windows already, which must stay.
    const bool hasWindows = !dynamic_cast<const LoadingStarter*>(this);
    if (hasWindows && WindowManager::Exists()) WindowManager::Current().OnSceneUnloaded();
}

void SceneStarter::InitManagers() {
    AddManager<AuthManager>();
    AdvertisementManager& adverts = AddManager<AdvertisementManager>();
    AddManager<UiManager>();
    adverts.Init();
}

void SceneStarter::SetupDevice() {
    Screen& screen = Screen::Current();
    const Engine::Device& device = Engine::Device::Current();
    // A computer may also play as a phone would, but isn't as weak as one with little memory.
    switch (device.IsHandheld() ? device.Platform : DevicePlatform::MacOs) {
        case DevicePlatform::IPhone:
            screen.TargetFrameRate = device.MemoryMegabytes < 2049 ? 30 : 60;
            return;
        case DevicePlatform::Android:
            screen.TargetFrameRate = device.MemoryMegabytes < 4097 ? 30 : 60;
            return;
        case DevicePlatform::WindowsStore:
            screen.VerticalSyncs = 1;
            screen.TargetFrameRate = 60;
            return;
        default:
            break;
    }
    int rate = static_cast<int>(screen.RefreshRate);
    screen.TargetFrameRate = rate > 59 ? 60 : 30;
    screen.VerticalSyncs = (rate + 2) / screen.TargetFrameRate;
}

void SceneStarter::ApplyScaling() {
    float dots = Screen::Current().DotsPerInch;
    if (dots > 0) DebugPanel::UiScale = std::max(1.f, Engine::RoundEven(dots / 160 * 2) * 0.5f);
}

void EmptyStarter::Describe(Engine::Fields<EmptyStarter>& f) {
    f.Value("BackButton", &EmptyStarter::BackButton);
}

void EmptyStarter::Init() {
    InitManagers();
    if (BackButton) BackButton->AddListener({this, &EmptyStarter::BackInRoom});
}

void EmptyStarter::BackInRoom() {
    BrothwickContext::Instance().LoadingService().GoToStart();
}

}  // namespace Zadodir
