/*
 * Gathers the settings of the running build from the device, the runtime and the list of keys that
 * was compiled in. `Create` puts them together, and `Current` does so on first use and then keeps
 * returning the stored result. `Use` replaces that result, and if it is called before `Current`,
 * `Create` isn't needed at all.
 */
#include "game/core/configs/Configs.h"

#include <optional>

#include "engine/app/Runtime.h"
#include "engine/core/Text.h"
#include "engine/platform/Device.h"

namespace Zadodir {

using Engine::Device;
using Engine::DevicePlatform;

// `SIMMERLOFT_KEYS`, an option of the build, lists names with their values: "Name=value;Name=value".
#ifndef SIMMERLOFT_KEYS
#define SIMMERLOFT_KEYS ""
#endif
// The first matching entry wins, and an unknown name gives an empty string. The check for "="
// right after the name keeps "Store" from matching an entry such as "StoreName=x". A value may
// itself contain "=", but not ";", which ends the entry.
static std::string Key(std::string_view name) {
    for (std::string_view entry : Engine::Split(SIMMERLOFT_KEYS, ';'))
        if (entry.starts_with(name) && entry.substr(name.size(), 1) == "=")
            return std::string(entry.substr(name.size() + 1));
    return {};
}

static bool IsOn(DevicePlatform platform) {
    return Device::Current().Platform == platform;
}

// Fixed when the game is compiled, so `IsProd` can't change while it runs.
BuildType Configs::CurBuildType() {
#ifdef FOR_PLAYERS
    return BuildType::PRODUCTION;
#else
    return BuildType::INT;
#endif
}

bool Configs::IsEditor() {
    return Device::Current().IsEditor;
}
bool Configs::IsAndroid() {
    return IsOn(DevicePlatform::Android);
}
bool Configs::IsIos() {
    return IsOn(DevicePlatform::IPhone);
}
bool Configs::IsUWP() {
    return IsOn(DevicePlatform::WindowsStore);
}
bool Configs::IsOSX() {
    return IsOn(DevicePlatform::MacOs);
}

// `Cdn` doesn't mean that there is a server. Without one, no configs are downloaded.
ConfigsMode Configs::GetConfigsMode() {
    return IsEditor() ? ConfigsMode::Embedded : ConfigsMode::Cdn;
}

std::string Configs::VungleAppId() {
    return IsUWP() ? Key("VungleWindowsAppId") : "";
}
// iOS and Windows have separate ids; elsewhere the id is empty.
std::string Configs::AppsFlyerId() {
    if (IsIos()) return Key("AppsflyerIosAppId");
    return IsUWP() ? Key("AppsflyerWindowsAppId") : "";
}

ConfigSettings Configs::Create() {
    ConfigSettings settings;
    settings.ConfigsMode = GetConfigsMode();
    settings.ServerAddress = Engine::Runtime::Current().Server();
    // The runtime's address takes precedence, and the build's key only fills the gap. This must be
    // settled before the next line, which derives the use of bundles from it.
    if (settings.ServerAddress.empty()) settings.ServerAddress = Key("ServerAddress");
    settings.EnableBundles = !IsEditor() && !settings.ServerAddress.empty();
    // Exactly one of the two flags is true: without a server, or in the editor, the bundles have
    // to be the embedded ones.
    settings.HasEmbeddedBundles = !settings.EnableBundles;
    settings.EnableCloud = !IsEditor();  // there always is a cloud: the game ships with a stand-in
    // Production keeps the default, `StoreKind::Platform`. In other builds, any value but "Free",
    // even a missing one, means the local store.
    if (!IsProd()) settings.Store = Key("Store") == "Free" ? StoreKind::Free : StoreKind::Local;
    settings.BrainCloudAddress = Key("BrainCloudAddress");
    settings.BrainCloudAppId = Key("BrainCloudAppId");
    settings.BrainCloudSecretKey = Key("BrainCloudSecretKey");
    settings.FacebookAppId = Key("FacebookAppId");
    settings.FacebookRedirectAddress = Key("FacebookRedirectAddress");
    settings.AnalyticsAddress = Key("AnalyticsAddress");
    settings.AmplitudeApiKey = Key("AmplitudeApiKey");
    settings.AppsflyerApiKey = Key("AppsflyerApiKey");
    settings.AppsflyerAppId = AppsFlyerId();
    settings.GoogleApiPublicKey = Key("GoogleApiPublicKey");
    settings.PrivacyPolicyUrl = Key("PrivacyPolicyUrl");
    settings.HelpshiftApiKey = Key("HelpshiftApiKey");
    settings.HelpshiftDomainName = Key("HelpshiftDomainName");
    settings.HelpshiftAppId = Key(IsIos() ? "HelpshiftIosAppId" : "HelpshiftAppId");
    settings.HelpshiftRestApiKey = Key("HelpshiftRestApiKey");
    settings.HelpshiftRestUrl = Key("HelpshiftRestUrl");
    settings.HelpshiftDesktopUrl = Key("HelpshiftDesktopUrl");
    settings.VungleAppId = VungleAppId();
    settings.VunglePlacementId = Key("VunglePlacementId");
    settings.GeoServiceUrl = Key("GeoServiceUrl");
    settings.PublisherAddress = Key("PublisherAddress");
    settings.PublisherConfigsAddress = Key("PublisherConfigsAddress");
    settings.WeChatCompanyId = Key("WeChatCompanyId");
    settings.WeChatServiceLink = Key("WeChatServiceLink");
    return settings;
}

static std::optional<ConfigSettings> Used;

// The reference points into `Used`, so it shows the new values after a later `Use`, and must not
// be kept past the end of the runtime, when `Used` is reset.
const ConfigSettings& Configs::Current() {
    if (!Used) Use(Create());
    return *Used;
}

void Configs::Use(ConfigSettings settings) {
    // Registered only while nothing is stored, so replacing the settings again doesn't add another
    // cleanup.
    if (!Used) Engine::Runtime::Current().AtEnd([] { Used.reset(); });
    Used = std::move(settings);
}

}  // namespace Zadodir
