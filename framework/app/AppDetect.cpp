#include "framework/app/AppDetect.h"

#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "framework/app/SingleInstance.h"

namespace Tarvik {

namespace {

struct AppConfig {
    const char* Id;
    const char* IosUrlScheme;
    std::vector<std::string> AndroidBundleIds;
};

const std::vector<AppConfig>& Apps() {
    static const std::vector<AppConfig> apps{
        {"simmerloft", "simmerloft", {"loft.simmer.game", "loft.simmer.game.test"}},
        {"gardenloft", "gardenloft", {"loft.garden.game", "loft.garden.game.test"}},
        {"harbourloft", "harbourloft", {"loft.harbour.game", "loft.harbour.game.test"}},
        {"marketloft", "marketloft", {"loft.market.game"}},
        {"orchardloft", "orchardloft", {"loft.orchard.game"}}};
    return apps;
}

bool AskDevice(const AppConfig& app) {
    Engine::Device& device = Engine::Device::Current();
    try {
        if (device.Platform == Engine::DevicePlatform::IPhone) return device.IsAppInstalled(app.IosUrlScheme);
        auto isInstalled = [&](const std::string& package) { return device.IsAppInstalled(package); };
        return std::any_of(app.AndroidBundleIds.begin(), app.AndroidBundleIds.end(), isInstalled);
    } catch (const std::exception& failure) {
        Engine::Console::Error(std::string("AppDetect: ") + failure.what());
        return false;
    }
}

struct KnownAnswers {
    std::unordered_map<std::string, bool> ById;
};

}  // namespace

bool AppDetect::IsAppInstalled(const std::string& appId, bool force) {
    auto app =
        std::find_if(Apps().begin(), Apps().end(), [&](const AppConfig& each) { return each.Id == appId; });
    if (app == Apps().end()) return false;
    auto [answer, isNew] = SingleInstance<KnownAnswers>::Instance().ById.try_emplace(appId);
    if (isNew || force) answer->second = AskDevice(*app);
    return answer->second;
}

std::vector<std::string> AppDetect::AvailableAppIds() {
    std::vector<std::string> ids;
    for (const AppConfig& app : Apps()) ids.push_back(app.Id);
    return ids;
}

}  // namespace Tarvik
