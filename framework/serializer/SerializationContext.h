// The version of each config record in the game's releases, so that configs for an older release can still be
// written.
#pragma once

#include "engine/data/Type.h"

namespace Tarvik::ConfigSerializer {

struct VersionInfo {
    std::string VersionCode;
    Engine::OrderedMap<std::string, int32_t> RawElementVersions;  // by class name

    static void Describe(Engine::Fields<VersionInfo>& f);
    void OnAfterParsing();
    // Nothing for classes that the release did not have.
    std::optional<int> VersionOf(const Engine::Type& type) const;

private:
    std::unordered_map<const Engine::Type*, int> _elementVersions;
};

struct SerializationContext {
    Engine::OrderedMap<std::string, VersionInfo> Versions;

    // An older entry for the same version code is replaced.
    void AppendVersion(const std::string& versionCode);
    static VersionInfo CreateVersionInfo(const std::string& versionCode);
};

}  // namespace Tarvik::ConfigSerializer
