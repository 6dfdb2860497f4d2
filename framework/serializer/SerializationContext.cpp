/*
 * Records which version each described class had in a release. The versions are stored by class
 * name, and OnAfterParsing turns them into an index by type, which VersionOf searches; it has to
 * run again whenever RawElementVersions changes.
 */
#include "framework/serializer/SerializationContext.h"

namespace Tarvik::ConfigSerializer {

using namespace Engine;

void VersionInfo::Describe(Fields<VersionInfo>& f) {
    f.Element("version_info");
    f.Value("version_code", &VersionInfo::VersionCode);
    f.Value("element", &VersionInfo::RawElementVersions).Parent("element_versions");
}

void VersionInfo::OnAfterParsing() {
    _elementVersions.clear();
    // Names that no longer belong to a known class are passed over, but stay in
    // RawElementVersions.
    for (const auto& [name, version] : RawElementVersions)
        if (const Type* type = Types::Find(name)) _elementVersions[type] = version;
}

std::optional<int> VersionInfo::VersionOf(const Type& type) const {
    auto known = _elementVersions.find(&type);
    return known == _elementVersions.end() ? std::nullopt : std::optional(known->second);
}

void SerializationContext::AppendVersion(const std::string& versionCode) {
    Versions.Set(versionCode, CreateVersionInfo(versionCode));
}

VersionInfo SerializationContext::CreateVersionInfo(const std::string& versionCode) {
    VersionInfo info;
    info.VersionCode = versionCode;
    for (const Type* record : Types::LookupTypes([](const Type& type) { return !type.ElementName.empty(); }))
        info.RawElementVersions[record->Name] = record->Version;
    // Nothing was parsed here, so without this call VersionOf would find no class.
    info.OnAfterParsing();
    return info;
}

}  // namespace Tarvik::ConfigSerializer
