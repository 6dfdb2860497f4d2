/*
 * Builds the links and paths under which bundles and configs are found, and tells the bundle
 * loader which of them to use. `GetBundleSource` asks the `BundleController` whether a bundle
 * ships with the game, and `GetBundleUrl` then picks the shipped path or the server link for that
 * answer. Both kinds start with "bundles/", but only server links contain the client version and
 * the platform.
 */
#include "game/core/bundles/NetUtils.h"

#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "framework/app/VersionInfo.h"
#include "game/core/bundles/BundleController.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

using Tarvik::BundlesSource;
using Tarvik::BundlesType;

std::string NetUtils::OriginCdn() {
    return BrothwickContext::Instance().CdnSettings().OriginCdn();
}

// The result is a folder name in server links, so it must match the folders there letter for
// letter. A platform without a case gets "UNK".
std::string NetUtils::RuntimePlatformPrefix() {
    switch (Engine::Device::Current().Platform) {
        case Engine::DevicePlatform::MacOs:
            return "STANDALONEOSX";
        case Engine::DevicePlatform::IPhone:
            return "IOS";
        case Engine::DevicePlatform::Android:
            return "ANDROID";
        case Engine::DevicePlatform::WindowsStore:
            return "WSAPLAYER";
    }
    return "UNK";
}

std::string NetUtils::GetBundlesLink(BundlesType type) {
    return GetCdnUrlByBundleName(type, BundlesFilename);
}

// For `HD`, a bundle "a" and Android, this gives "bundles/", the client version, then
// "/ANDROID/HD/a".
std::string NetUtils::GetCdnUrlByBundleName(BundlesType type, const std::string& bundleName) {
    return "bundles/" + Tarvik::VersionInfo::ClientVerString() + "/" + RuntimePlatformPrefix() + "/" +
           Engine::EnumName(type) + "/" + bundleName;
}

// The version in this path is fixed, so unlike bundle links it stays the same when the client
// version changes. The pack's name is put in lower case.
std::string NetUtils::GetLegacyConfigsPackLink(ConfigPack pack) {
    return "configs/1.2.6.5/" + RuntimePlatformPrefix() + "/" + Engine::ToLower(Engine::EnumName(pack)) +
           ".zip";
}

std::string NetUtils::GetClientPath(BundlesType type, const std::string& bundleName) {
    // The check comes before the name becomes part of a path. `GetShippedPath` and `GetBundleUrl`
    // for shipped bundles pass through here too, so they throw as well.
    if (!Engine::DownloadCache::IsName(bundleName))
        throw Engine::Error("No bundle can have the name \"" + bundleName + "\"");
    // Common bundles have no folder for their type: a common bundle "a" is at "bundles/a", another
    // one of type `HD` at "bundles/HD/a".
    return "bundles/" + (BundlesHelper::IsCommonBundle(bundleName) ? "" : Engine::EnumName(type) + "/") +
           bundleName;
}

std::string NetUtils::GetClientUrlByBundleName(BundlesType type, const std::string& bundleName) {
    return Engine::JoinPath(Engine::FileSystem::Current().StreamingAssets(), GetClientPath(type, bundleName));
}

// Looked up anew for each call, so no reference to the controller is kept here.
static BundleController& Controller() {
    return GameState::Instance().Get<BundleController>();
}

BundlesSource BundleInfoProvider::GetBundleSource(const std::string& bundleName) {
    return Controller().IsBundleInBuild(bundleName) ? BundlesSource::Client : BundlesSource::CDN;
}

std::string BundleInfoProvider::GetBundleUrl(BundlesType type, BundlesSource source,
                                             const std::string& bundleName) {
    // The result is a full path for a shipped bundle, but a link relative to the server's address
    // for the others.
    return source == BundlesSource::Client ? NetUtils::GetClientUrlByBundleName(type, bundleName)
                                           : NetUtils::GetCdnUrlByBundleName(type, bundleName);
}

std::vector<std::string> BundleInfoProvider::GetBundlesForTag(const std::string& bundleTag) {
    return Controller().GetBundlesForTag({bundleTag});
}
std::string BundleInfoProvider::GetTagForBundle(const std::string& bundleName) {
    return Controller().GetTagForBundle(bundleName);
}

}  // namespace Zadodir
