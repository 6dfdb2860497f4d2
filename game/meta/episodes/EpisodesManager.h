// The restaurants one after the other: what the player may do with each, the way from one to another, and their
// pictures. What counts is asked anew each time.
#pragma once

#include <map>

#include "game/core/bundles/KeptAsset.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/episodes/EpisodesSpriteSetup.h"

namespace Zadodir {

class EpisodesManager final : public SceneManager<EpisodesManager> {
public:
    using Sprite = EpisodeSpriteVariants::Sprite;
    using Statuses = std::vector<std::pair<std::string, EpisodeStatus>>;

    explicit EpisodesManager(const std::string& roomName);
    void DeInit() override;

    // ---- What may be done with them
    EpisodeStatus GetEpisodeStatus(const std::string& episodeName) const;
    Statuses GetEpisodeStatuses() const;  // in the order of the config
    static bool CheckGroup(EpisodeStatus episodeStatus, EpisodesGroup episodesGroup);
    int32_t CountGroup(EpisodesGroup episodesGroup) const;
    std::string GetEpisodeByLocked() const;  // the active one; empty when there is none
    std::string GetNextEpisode() const;      // to be opened after the current one; empty when there is none
    bool IsEverythingDone() const;           // all levels and tasks of all that can be entered

    // A token opens one restaurant. It is earned with the last task of the one before.
    bool CanUseUnlockToken() const;
    bool IsLockedView(const std::string& episodeName) const;  // also an available one that no token opens yet
    bool IsUnLockedView(const std::string& episodeName) const {
        return GetEpisodeStatus(episodeName) == EpisodeStatus::Active;
    }
    // It can be opened, and nobody has looked at it.
    bool IsEpisodeAttention(const std::string& episodeName) const;
    void DisableEpisodeAttention(const std::string& episodeName);

    // ---- Going there
    void UnlockEpisode(const std::string& episodeName);  // uses the token up
    static bool IsHere(const std::string& episodeName);  // in its room
    void StartEpisode(const std::string& episodeName);
    void LoadEpisode(const std::string& sceneName);  // nothing happens while another scene is on its way
    void ShowEpisodesWindow();

    // ---- How they look. None where the picture can't be had.
    Engine::Promise<Sprite> GetItemBackAsync(const std::string& episodeName, EpisodeStatus episodeStatus);
    Engine::Promise<Sprite> GetCardBackAsync(const std::string& episodeName, EpisodeStatus status);
    Engine::Promise<std::vector<VanityItemId>> GetProfileAvatars(const std::string& episodeName);
    // Such as the "EpisodeName" that the player reads.
    static std::string GetLocaleCardTextNode(const std::string& episodeName, const std::string& node);

private:
    static constexpr const char* BundleName = "episodes";

    Engine::Promise<std::shared_ptr<const EpisodeCardSpriteSetup>> GetCard(const std::string& episodeName);

    KeptAsset<EpisodesSpriteSetup> _episodesSpriteSetup{BundleName, "EpisodesSpriteSetup",
                                                        "LoadEpisodesSpriteSetup"};
    std::map<std::string, KeptAsset<EpisodeCardSpriteSetup>> _episodesCardSpriteSetup;  // by episode
};

}  // namespace Zadodir
