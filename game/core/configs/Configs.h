// Settings of this build, such as the addresses and keys of outside services.
#pragma once

#include <cstdint>
#include <string>

#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM(BuildType, INT = 0, QA = 1, PRODUCTION = 2)
NAMED_ENUM(ConfigsMode, Embedded = 0, Cdn = 1, BrainCloud = 2)
NAMED_ENUM(CdnMode, DEV = 0, QA = 1, PROD = 2)
// The platform's own store, a local stand-in where the platform has none, or a store that gives everything
// for nothing.
NAMED_ENUM(StoreKind, Platform = 0, Local = 1, Free = 2)

struct ConfigSettings {
    int32_t CurrentStateVersion = 0;
    bool EnableEncryptState = false;
    Zadodir::ConfigsMode ConfigsMode = Zadodir::ConfigsMode::Embedded;
    bool EnableEncryptConfigs = false;
    bool EnableConfigsRuntimeValidate = true;
    bool EnableBundles = false;
    bool HasEmbeddedBundles = true;
    bool EnableLocales = true;
    bool EnableLogs = true;
    Zadodir::CdnMode CdnMode = Zadodir::CdnMode::DEV;
    bool EnableDebugGui = true;
    bool EnableCloud = false;
    StoreKind Store = StoreKind::Platform;

    // ---- Values that the build is given in `SIMMERLOFT_KEYS`
    // The server of the game's content. `./play --server` replaces it.
    std::string ServerAddress;
    std::string BrainCloudAddress;
    std::string BrainCloudAppId;
    std::string BrainCloudSecretKey;
    std::string FacebookAppId, FacebookRedirectAddress;
    std::string AnalyticsAddress;
    std::string AmplitudeApiKey;
    std::string AppsflyerApiKey;
    std::string AppsflyerAppId;
    std::string GoogleApiPublicKey;
    std::string PrivacyPolicyUrl;
    std::string HelpshiftApiKey;
    std::string HelpshiftDomainName;
    std::string HelpshiftAppId;
    std::string HelpshiftRestApiKey;
    std::string HelpshiftRestUrl;     // the support service that receives the players' messages
    std::string HelpshiftDesktopUrl;  // the support page for players
    std::string VungleAppId, VunglePlacementId;
    std::string GeoServiceUrl;  // the service that names the player's country
    std::string PublisherAddress;
    std::string PublisherConfigsAddress;  // the folder of the publisher's price list and other files
    std::string WeChatCompanyId;
    std::string WeChatServiceLink;
};

class Configs {
public:
    static BuildType CurBuildType();
    static const ConfigSettings& Current();
    static void Use(ConfigSettings settings);
    static ConfigSettings Create();
    static ConfigsMode GetConfigsMode();

    static bool IsEditor();
    static bool IsInt() { return CurBuildType() == BuildType::INT; }
    static bool IsQa() { return CurBuildType() == BuildType::QA; }
    static bool IsProd() { return CurBuildType() == BuildType::PRODUCTION; }

    static bool IsAndroid();
    static bool IsIos();
    static bool IsUWP();
    static bool IsOSX();
    static constexpr bool IsGoogle() { return false; }
    static constexpr bool IsAmazon() { return false; }
    static constexpr bool IsAltStore() { return false; }

    static std::string VungleAppId();
    static std::string AppsFlyerId();
};

}  // namespace Zadodir
