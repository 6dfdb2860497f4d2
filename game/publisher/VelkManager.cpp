#include "game/publisher/VelkManager.h"

#include "engine/platform/Device.h"
#include "framework/utils/ProjectContext.h"
#include "game/core/GameState.h"

namespace Zadodir {

static constexpr float AutoSaveInterval = 180;

std::string VelkManager::LoginId() const {
    return LoadOrSaveData("LoginId");
}

std::string VelkManager::LoadOrSaveData(const std::string& key,
                                        const std::optional<std::string>& value) const {
    Tarvik::IDeviceStorage& storage = Tarvik::ProjectContextResolver::DeviceStorage();
    if (value) storage.SetString(key, *value);
    return storage.GetString(key);
}

// Guests are let in at once, under the device's own id; nobody else is known here.
void VelkManager::Login(bool isWeChat, const LoginCallback& callback) {
    LoadOrSaveData("ShowLoginWindow", "1");
    if (isWeChat) return callback(false, "");
    callback(true, "");
    if (LoginId().empty()) LoadOrSaveData("LoginId", "guest-" + Engine::Device::Current().UniqueId);
    OnTjCustom("app_login_default");
}

void VelkManager::Started() {
    Run(AutoSaveData());
    Engine::Scenes::Current().Load("EntryPoint");
}

Engine::Task VelkManager::AutoSaveData() {
    while (true) {
        co_await Engine::Seconds(AutoSaveInterval);
        if (GameState::HasInstance()) GameState::Instance().SaveAndUpload(true);
    }
}

}  // namespace Zadodir
