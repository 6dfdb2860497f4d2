#include "game/meta/episodes/EpisodesSpriteSetup.h"

namespace Zadodir {

void EpisodeSpriteVariants::Describe(Engine::Fields<EpisodeSpriteVariants>& f) {
    f.Value("default", &EpisodeSpriteVariants::DefaultSprite);
    f.Value("completed", &EpisodeSpriteVariants::CompletedSprite);
}

void EpisodeSprite::Describe(Engine::Fields<EpisodeSprite>& f) {
    f.Value("name", &EpisodeSprite::EpisodeName);
    f.Value("sprites", &EpisodeSprite::Sprites);
}

void EpisodesSpriteSetup::Describe(Engine::Fields<EpisodesSpriteSetup>& f) {
    f.List("episodes", &EpisodesSpriteSetup::EpisodeSprites);
}

void EpisodeCardSpriteSetup::Describe(Engine::Fields<EpisodeCardSpriteSetup>& f) {
    f.Value("sprites", &EpisodeCardSpriteSetup::EpisodeCardSprites);
    f.List("avatars", &EpisodeCardSpriteSetup::ProfileAvatarIds);
}

EpisodeSpriteVariants::Sprite EpisodesSpriteSetup::GetSprite(const std::string& episodeName,
                                                             EpisodeStatus status) const {
    auto found = std::ranges::find(EpisodeSprites, episodeName, &EpisodeSprite::EpisodeName);
    return found == EpisodeSprites.end() ? nullptr : found->Sprites.GetSprite(status);
}

std::vector<VanityItemId> EpisodeCardSpriteSetup::GetProfileAvatars() const {
    std::vector<VanityItemId> avatars;
    for (const std::string& id : ProfileAvatarIds)
        avatars.push_back({VanityItemAppearanceType::Default, id, VanityItemType::Avatar});
    return avatars;
}

}  // namespace Zadodir
