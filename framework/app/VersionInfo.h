// A version of the game, such as 1.2.6.5: as four numbers, as a text, and as one number for comparing.
#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Tarvik {

class VersionInfo {
public:
    static constexpr int32_t MajorMul = 100000000, MinorMul = 1000000, RevMul = 1000;

    VersionInfo(int32_t major, int32_t minor, int32_t revision, int32_t qa)
        : Major(major), Minor(minor), Revision(revision), QARevision(qa) {}
    static VersionInfo FromUniqueVersion(int32_t version);
    // Reads "1.2.6" or "1.2.6.5". Absent unless the first three parts are numbers.
    static std::optional<VersionInfo> FromString(std::string_view value);

    int32_t Major, Minor, Revision, QARevision;

    static std::string ClientVerString();      // the version of this build
    std::string NextClientVerString() const;   // "1.2.6.5"
    std::string ClientShortVerString() const;  // "1.2.6"

    // The version as one number, with two digits for Minor and three each for Revision and QARevision.
    int32_t ClientUniqueVer() const { return ToUniqueVersion(true, true, true, true); }
    int32_t ToUniqueVersion(bool withMajor, bool withMinor, bool withRev, bool withQa) const;

    bool operator==(const VersionInfo&) const = default;
    std::strong_ordering operator<=>(const VersionInfo& other) const {
        return ClientUniqueVer() <=> other.ClientUniqueVer();
    }
    std::string ToString() const { return NextClientVerString(); }
};

}  // namespace Tarvik
