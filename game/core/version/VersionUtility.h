// Compares versions of the game, for example to tell whether a newer one has written a document.
#pragma once

#include "framework/app/VersionInfo.h"

namespace Zadodir {

struct VersionUtility {
    // Compares only the parts of the version number whose flag is true.
    static bool IsMore(const Tarvik::VersionInfo& current, const Tarvik::VersionInfo& other, bool byMajor,
                       bool byMinor, bool byRev, bool byQa) {
        return other.ToUniqueVersion(byMajor, byMinor, byRev, byQa) <
               current.ToUniqueVersion(byMajor, byMinor, byRev, byQa);
    }
    static bool IsLess(const Tarvik::VersionInfo& current, const Tarvik::VersionInfo& other) {
        return IsMore(other, current, true, true, false, false);
    }

    // Compares major and minor number with the running game.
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
