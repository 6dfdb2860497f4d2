// The config that says whether this version of the game is outdated.
#pragma once

#include "framework/configs/IConfig.h"

namespace Zadodir {

// The version of the configs; the version of the game is in Tarvik::VersionInfo.
struct VersionInfo final : Tarvik::Config<VersionInfo> {
    std::string Value;

    std::string ToString() const { return Value; }
    static void Describe(Engine::Fields<VersionInfo>& f);
};

struct VersionConfigInfo final : Tarvik::Config<VersionConfigInfo> {
    bool Deprecated = false;  // this version of the game may no longer be played
    bool IsUpdateRecommended = false;

    static void Describe(Engine::Fields<VersionConfigInfo>& f);
};

struct VersionConfig final : Tarvik::Config<VersionConfig> {
    VersionInfo Version;
    VersionConfigInfo Info;

    static void Describe(Engine::Fields<VersionConfig>& f);
};

}  // namespace Zadodir
