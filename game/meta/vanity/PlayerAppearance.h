// Shows an avatar in a frame, for example in a ranking or in the settings.
#pragma once

#include "engine/object/Component.h"
#include "game/meta/vanity/VanityItemId.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class TextWrapper;

class VanityItemView : public Engine::Component {
public:
    Engine::Ref<Engine::Image> Image;
    std::shared_ptr<const Engine::Sprite> DefaultSprite;
    VanityItemId Item;

    virtual void Setup(const VanityItemId& item);

    static void Describe(Engine::Fields<VanityItemView>& f);

protected:
    virtual void SetupView() = 0;
};

class AvatarView final : public VanityItemView {
    void SetupView() override;
};

class AvatarFrameView final : public VanityItemView {
    void SetupView() override;
};

class PlayerAppearance final : public Engine::Component {
public:
    Engine::Ref<AvatarView> Avatar;
    Engine::Ref<AvatarFrameView> Frame;

    void SetupForPlayer();
    // `VanityItemId::Empty` stands for the default avatar or frame.
    void Setup(const VanityItemId& customAvatarId = VanityItemId::Empty,
               const VanityItemId& customFrameId = VanityItemId::Empty);

    static void Describe(Engine::Fields<PlayerAppearance>& f);
};

// An avatar or a frame alone, as a prize.
class VanityItemPreview final : public Engine::Component {
public:
    Engine::Ref<Zadodir::AvatarView> AvatarView;
    Engine::Ref<AvatarFrameView> FrameView;
    Engine::Ref<TextWrapper> CounterText;

    void Setup(bool isAvatar, const VanityItemId& id);

    static void Describe(Engine::Fields<VanityItemPreview>& f);
};

}  // namespace Zadodir
