// What the makers say about the versions of the game that are out.
#pragma once

#include "framework/configs/IConfig.h"

namespace Zadodir {

// Of the configs; not to be mixed up with that of the game, Tarvik::VersionInfo.
struct VersionInfo final : Tarvik::Config<VersionInfo> {
    std::string Value;

    std::string ToString() const { return Value; }
    static void Describe(Engine::Fields<VersionInfo>& f);
};

struct VersionConfigInfo final : Tarvik::Config<VersionConfigInfo> {
    bool Deprecated = false;  // this game may no longer be played
    bool IsUpdateRecommended = false;

    static void Describe(Engine::Fields<VersionConfigInfo>& f);
};

struct VersionConfig final : Tarvik::Config<VersionConfig> {
    VersionInfo Version;
    VersionConfigInfo Info;

    static void Describe(Engine::Fields<VersionConfig>& f);
};

}  // namespace Zadodir
