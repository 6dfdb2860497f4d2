// The list of restaurants: tells their statuses, loads their pictures and opens their scenes.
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

    // ---- Statuses
    EpisodeStatus GetEpisodeStatus(const std::string& episodeName) const;
    Statuses GetEpisodeStatuses() const;  // in the order of `DefsConfig`
    static bool CheckGroup(EpisodeStatus episodeStatus, EpisodesGroup episodesGroup);
    int32_t CountGroup(EpisodesGroup episodesGroup) const;
    std::string GetEpisodeByLocked() const;  // the active episode; empty if there is none
    // The first episode that can be opened once the current one is completed; empty if there is none.
    std::string GetNextEpisode() const;
    // Ignores restaurants that have no levels yet.
    bool IsEverythingDone() const;

    // A token unlocks one restaurant. It is earned when all tasks of a restaurant are completed.
    bool CanUseUnlockToken() const;
    // Also true for an available episode while the player can't use a token.
    bool IsLockedView(const std::string& episodeName) const;
    bool IsUnLockedView(const std::string& episodeName) const {
        return GetEpisodeStatus(episodeName) == EpisodeStatus::Active;
    }
    // True if the episode can be unlocked, until it is selected in the list.
    bool IsEpisodeAttention(const std::string& episodeName) const;
    void DisableEpisodeAttention(const std::string& episodeName);

    // ---- Scenes
    void UnlockEpisode(const std::string& episodeName);  // spends the token and opens the room
    static bool IsHere(const std::string& episodeName);  // true if the player is in this restaurant's room
    void StartEpisode(const std::string& episodeName);
    // Does nothing while a scene is being loaded. `onDownloaded` is as in `LoadingService`.
    void LoadEpisode(const std::string& sceneName, Engine::Callback<> onDownloaded = {});
    void ShowEpisodesWindow();

    // ---- Pictures. A missing picture is null.
    Engine::Promise<Sprite> GetItemBackAsync(const std::string& episodeName, EpisodeStatus episodeStatus);
    Engine::Promise<Sprite> GetCardBackAsync(const std::string& episodeName, EpisodeStatus status);
    Engine::Promise<std::vector<VanityItemId>> GetProfileAvatars(const std::string& episodeName);
    // A translated text about the episode. `node` is the last part of the text's id, such as "EpisodeName".
    static std::string GetLocaleCardTextNode(const std::string& episodeName, const std::string& node);

private:
    static constexpr const char* BundleName = "episodes";

    Engine::Promise<std::shared_ptr<const EpisodeCardSpriteSetup>> GetCard(const std::string& episodeName);

    KeptAsset<EpisodesSpriteSetup> _episodesSpriteSetup{BundleName, "EpisodesSpriteSetup",
                                                        "LoadEpisodesSpriteSetup"};
    std::map<std::string, KeptAsset<EpisodeCardSpriteSetup>> _episodesCardSpriteSetup;
};

}  // namespace Zadodir
