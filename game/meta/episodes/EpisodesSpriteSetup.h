// The restaurants' pictures: one asset for their list, and one for each restaurant's card.
#pragma once

#include "game/meta/episodes/EpisodeTypes.h"
#include "game/meta/vanity/VanityItemId.h"
#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

struct EpisodeSpriteVariants {
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    Sprite DefaultSprite, CompletedSprite;

    const Sprite& GetSprite(EpisodeStatus status) const {
        return status == EpisodeStatus::Completed ? CompletedSprite : DefaultSprite;
    }
    static void Describe(Engine::Fields<EpisodeSpriteVariants>& f);
};

struct EpisodeSprite {
    std::string EpisodeName;
    EpisodeSpriteVariants Sprites;

    static void Describe(Engine::Fields<EpisodeSprite>& f);
};

class EpisodesSpriteSetup final : public BaseSpriteSetup {
public:
    std::vector<EpisodeSprite> EpisodeSprites;

    EpisodeSpriteVariants::Sprite GetSprite(const std::string& episodeName, EpisodeStatus status) const;

    static void Describe(Engine::Fields<EpisodesSpriteSetup>& f);
};

class EpisodeCardSpriteSetup final : public BaseSpriteSetup {
public:
    EpisodeSpriteVariants EpisodeCardSprites;
    std::vector<std::string> ProfileAvatarIds;  // the avatars of the restaurant's staff

    EpisodeSpriteVariants::Sprite GetSprite(EpisodeStatus status) const {
        return EpisodeCardSprites.GetSprite(status);
    }
    std::vector<VanityItemId> GetProfileAvatars() const;

    static void Describe(Engine::Fields<EpisodeCardSpriteSetup>& f);
};

}  // namespace Zadodir
