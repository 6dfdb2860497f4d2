/*
 * Tells whether a network is reachable and why the game's version differs from the last session's.
 * The constructor of GameVersionChanged compares the dotted versions part by part, and the first
 * part that differs decides the reason.
 */
#include "game/messages/AppEvents.h"

#include "engine/core/Text.h"
#include "engine/platform/Device.h"

namespace Zadodir {

bool NetworkReachabilityChanged::IsAvailable() const {
    return CurrentNetworkReachability != Engine::Reachability::None;
}

// `lastVersion` was read from a file, so it can be any text.
static VersionChangeReason ReasonOfChange(std::string_view lastVersion, std::string_view currentVersion) {
    if (lastVersion.empty()) return VersionChangeReason::FirstSession;

    auto numbers = [](std::string_view version) {
        std::vector<int32_t> parts;
        // Each number is parsed straight into a new element. One part that isn't a number empties
        // the whole list, which leads to Unknown.
        for (std::string_view part : Engine::Split(version, '.'))
            if (!Engine::TryParse(part, parts.emplace_back())) return std::vector<int32_t>();
        return parts;
    };
    std::vector<int32_t> last = numbers(lastVersion), current = numbers(currentVersion);
    if (last.empty() || current.empty()) return VersionChangeReason::Unknown;

    // Missing parts count as 0, which also keeps current[i] in range for every part of `last`.
    current.resize(std::max(current.size(), last.size()));
    for (size_t i = 0; i < last.size(); ++i) {
        if (current[i] < last[i]) return VersionChangeReason::Downgrade;
        // The index doubles as the enum's value: 1.4.0 to 1.5.0 differs at index 1, so NewRelease.
        // A rise beyond the fourth part has no name.
        if (current[i] > last[i])
            return i <= size_t(VersionChangeReason::NewBuild) ? VersionChangeReason(i)
                                                              : VersionChangeReason::Unknown;
    }
    return VersionChangeReason::Unknown;
}

// Fields are initialised in the order of their declaration, so ChangeReason must stay declared
// last: it reads the two filled fields, not the moved-from parameters.
GameVersionChanged::GameVersionChanged(std::string lastVersion, std::string currentVersion)
    : LastVersion(std::move(lastVersion)),
      CurrentVersion(std::move(currentVersion)),
      ChangeReason(ReasonOfChange(LastVersion, CurrentVersion)) {}

}  // namespace Zadodir
