#include "game/core/sound/SoundConfig.h"

namespace Zadodir {

void SoundInfo::Describe(Engine::Fields<SoundInfo>& f) {
    f.Element("root");
    f.Value("id", &SoundInfo::Id);
    f.Value("group", &SoundInfo::Group);
    f.Value("bundle_name", &SoundInfo::BundleName);
    f.Value("asset_name", &SoundInfo::AssetName);
    f.Value("volume", &SoundInfo::Volume);
}
void SoundConfig::Describe(Engine::Fields<SoundConfig>& f) {
    f.Element("root");
    f.List("sound", &SoundConfig::Sounds);
}

void MusicTrackInfo::Describe(Engine::Fields<MusicTrackInfo>& f) {
    f.Element("track");
    f.Value("id", &MusicTrackInfo::Id);
    f.Value("scene_type", &MusicTrackInfo::SceneType);
}
void RestaurantMusicInfo::Describe(Engine::Fields<RestaurantMusicInfo>& f) {
    f.Element("theme");
    f.List("track", &RestaurantMusicInfo::MusicTracks);
}
void RestaurantMusicInfo::OnAfterParsing() {
    for (const MusicTrackInfo& track : MusicTracks) TracksBySceneType[track.SceneType].push_back(track.Id);
}
void MusicConfig::Describe(Engine::Fields<MusicConfig>& f) {
    f.Element("root");
    f.Value("restaurant", &MusicConfig::MusicByRestaurant);
}

}  // namespace Zadodir
