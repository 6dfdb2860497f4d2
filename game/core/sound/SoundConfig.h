// The configs that list the game's sounds and its music.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/configs/IConfig.h"
#include "game/core/basics/CoreTypes.h"

namespace Zadodir {

// One clip. Clips with the same `Id` are variants of one sound.
struct SoundInfo {
    std::string Id;
    std::string Group;  // the mixer's group, below "Master/"
    std::string BundleName;
    std::string AssetName;
    float Volume = 1;

    static void Describe(Engine::Fields<SoundInfo>& f);
};
// Points into a SoundConfig, and keeps all of it alive.
using SoundRow = std::shared_ptr<const SoundInfo>;

struct SoundConfig final : Tarvik::Config<SoundConfig> {
    std::vector<SoundInfo> Sounds;

    static void Describe(Engine::Fields<SoundConfig>& f);
};

struct MusicTrackInfo {
    std::string Id;  // the id of a sound in SoundConfig
    MusicSceneType SceneType = MusicSceneType::NotSupported;

    static void Describe(Engine::Fields<MusicTrackInfo>& f);
};

struct RestaurantMusicInfo {
    std::vector<MusicTrackInfo> MusicTracks;
    std::map<MusicSceneType, std::vector<std::string>> TracksBySceneType;

    static void Describe(Engine::Fields<RestaurantMusicInfo>& f);
    void OnAfterParsing();
};

struct MusicConfig final : Tarvik::Config<MusicConfig> {
    static constexpr const char* Common = "Common";  // the key of the title screen's music

    Engine::OrderedMap<std::string, RestaurantMusicInfo> MusicByRestaurant;

    const RestaurantMusicInfo* CommonMusic() const { return MusicByRestaurant.Find(Common); }
    static void Describe(Engine::Fields<MusicConfig>& f);
};

}  // namespace Zadodir
