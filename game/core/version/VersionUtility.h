// Compares client versions, for example to tell whether a saved document comes from a newer game.
#pragma once

#include "framework/app/VersionInfo.h"

namespace Zadodir {

struct VersionUtility {
    // By the chosen parts alone.
    static bool IsMore(const Tarvik::VersionInfo& current, const Tarvik::VersionInfo& other, bool byMajor,
                       bool byMinor, bool byRev, bool byQa) {
        return other.ToUniqueVersion(byMajor, byMinor, byRev, byQa) <
               current.ToUniqueVersion(byMajor, byMinor, byRev, byQa);
    }
    static bool IsLess(const Tarvik::VersionInfo& current, const Tarvik::VersionInfo& other) {
        return IsMore(other, current, true, true, false, false);
    }

    // Against the game that is running, by major and minor number.
    static bool IsVersionFromPast(int32_t clientUniqueVer) {
        return IsLess(Written(clientUniqueVer), Client());
    }
    static bool IsVersionFromFuture(int32_t clientUniqueVer) {
        return IsLess(Client(), Written(clientUniqueVer));
    }

    static Tarvik::VersionInfo Client() {
        return *Tarvik::VersionInfo::FromString(Tarvik::VersionInfo::ClientVerString());
    }

private:
    static Tarvik::VersionInfo Written(int32_t uniqueVer) {
        return Tarvik::VersionInfo::FromUniqueVersion(uniqueVer);
    }
};

}  // namespace Zadodir
