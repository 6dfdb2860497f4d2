/*
 * Converts a version between dotted text, its four numbers and one packed integer, whose decimal
 * digits hold the parts side by side.
 */
#include "framework/app/VersionInfo.h"

#include "engine/core/Text.h"

namespace Tarvik {

std::string VersionInfo::ClientVerString() {
    return "1.2.6.5";
}

VersionInfo VersionInfo::FromUniqueVersion(int32_t version) {
    // Undoes ToUniqueVersion: 102006005 gives 1, then 2006005 / 1000000 = 2, then 6005 / 1000 = 6,
    // and 5 is left.
    return {version / MajorMul, version % MajorMul / MinorMul, version % MinorMul / RevMul, version % RevMul};
}

std::optional<VersionInfo> VersionInfo::FromString(std::string_view value) {
    std::vector<std::string_view> pieces = Engine::Split(value, '.');
    if (pieces.size() < 3) return {};
    int32_t parts[4] = {};
    for (int i = 0; i < 3; ++i)
        if (!Engine::TryParse(pieces[i], parts[i])) return {};
    // The fourth part is optional: "1.2.6" leaves it at 0.
    if (pieces.size() == 4) Engine::TryParse(pieces[3], parts[3]);
    return VersionInfo(parts[0], parts[1], parts[2], parts[3]);
}

std::string VersionInfo::NextClientVerString() const {
    return Engine::Format("{0}.{1}.{2}.{3}", Major, Minor, Revision, QARevision);
}
std::string VersionInfo::ClientShortVerString() const {
    return Engine::Format("{0}.{1}.{2}", Major, Minor, Revision);
}

int32_t VersionInfo::ToUniqueVersion(bool withMajor, bool withMinor, bool withRev, bool withQa) const {
    return withMajor * Major * MajorMul + withMinor * Minor * MinorMul + withRev * Revision * RevMul +
           withQa * QARevision;
}

}  // namespace Tarvik
