// The client's own version: four numbers, one number to store and compare, and its texts.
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
    // Reads "1.2.6" or "1.2.6.5"; absent for any other text.
    static std::optional<VersionInfo> FromString(std::string_view value);

    int32_t Major, Minor, Revision, QARevision;

    static std::string ClientVerString();      // the version of this build, whatever this object holds
    std::string NextClientVerString() const;   // "1.2.6.5"
    std::string ClientShortVerString() const;  // "1.2.6"

    // The version as one number. It can be turned back while minor stays below 100 and the last two below 1000.
    int32_t ClientUniqueVer() const { return ToUniqueVersion(true, true, true, true); }
    int32_t ToUniqueVersion(bool withMajor, bool withMinor, bool withRev, bool withQa) const;

    bool operator==(const VersionInfo&) const = default;
    std::strong_ordering operator<=>(const VersionInfo& other) const {
        return ClientUniqueVer() <=> other.ClientUniqueVer();
    }
    std::string ToString() const { return NextClientVerString(); }
};

}  // namespace Tarvik
