// Views for rewards of stars, guests, avatars and avatar frames.
#pragma once

#include "game/meta/rewards/views/CustomRewardItemView.h"

namespace Zadodir {

class TextWrapper;

class StarRewardItemView final : public CustomRewardItemView {
public:
    Engine::Ref<Engine::Object> TrailFab;

    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;
    Engine::Sequence GetFlyingAnimation(float startDelay, bool autoHideTarget) override;

    static void Describe(Engine::Fields<StarRewardItemView>& f);

private:
    Engine::Ref<Engine::Object> _trail;
};

class VisitorRewardItemView final : public CustomRewardItemView {
public:
    Engine::Ref<Engine::Image> VisitorBack;
    std::shared_ptr<const Engine::Sprite> PremiumBackSprite;

    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;

    static void Describe(Engine::Fields<VisitorRewardItemView>& f);

private:
    std::shared_ptr<const Engine::Sprite> _defaultBackSprite;
};

class AvatarHintRewardItemView final : public CustomRewardItemView {
public:
    float RewardImageScale = 0.96f;

    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;

    static void Describe(Engine::Fields<AvatarHintRewardItemView>& f);
};

// Shows a text about the avatar.
class AvatarShopRewardView final : public CustomRewardItemView {
public:
    Engine::Ref<TextWrapper> Words;

    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;

    static void Describe(Engine::Fields<AvatarShopRewardView>& f);
};

class VanityFrameRewardItemView final : public CustomRewardItemView {
public:
    Engine::Ref<Engine::Object> EmptyAvatar;  // a neutral face, shown behind the frame

    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;

    static void Describe(Engine::Fields<VanityFrameRewardItemView>& f);
};

}  // namespace Zadodir
