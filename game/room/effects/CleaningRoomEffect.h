// Cleans a part of the room: the rubbish fades away, usually while a character sweeps.
#pragma once

#include "engine/tween/Tween.h"
#include "game/room/effects/ImprovementEffects.h"

namespace Engine {
class SpriteRenderer;
}

namespace Zadodir {

class RoomItemHideAnimation final : public Engine::Component {
public:
    Tarvik::EventBus<Engine::Ref<RoomItemHideAnimation>> OnComplete;
    bool IsTransformAnimation = false;  // true: `Root` is also squashed, stretched and moved
    Engine::Ref<Engine::Object> Root;
    Engine::Vec2 OffsetPosition{0, 50}, OffsetScale{0, 0.1f};
    std::vector<Engine::Ref<Engine::SpriteRenderer>> SpriteRenderers;
    float Delay = 0, Duration = 1.2f;

    void Play(bool force);
    void RewindToStart();
    bool IsPlaying() const { return _seq.IsPlaying(); }

    static void Describe(Engine::Fields<RoomItemHideAnimation>& f);

private:
    void Complete() { OnComplete.Fire(this); }

    Engine::OwnedSequence _seq;
    struct Place {
        Engine::Vec3 Position, Scale;
    };
    std::optional<Place> _default;
};

class CleaningRoomEffect final : public BaseRoomItemImprovementEffect {
public:
    Engine::Ref<SceneSkeletonWrapper> BasicAnimation;
    std::vector<Engine::Ref<SceneSkeletonWrapper>> AdditionalAnimations;
    std::vector<Engine::Ref<RoomItemHideAnimation>> RoomItemHideAnimations;
    // The object that shows the sweeping character at other times. It is hidden while a skeleton of this
    // effect plays.
    Engine::Ref<Engine::Object> AwayMeanwhile;

    void Init(RoomStarter& starter) override;
    void PlayEffect(bool force) override;
    void RewindToStart() override;

    static void Describe(Engine::Fields<CleaningRoomEffect>& f);

private:
    void PlaySkeleton(Engine::Ref<SceneSkeletonWrapper> skeleton, const std::function<void()>& onComplete);
    std::vector<Engine::Ref<SceneSkeletonWrapper>> Skeletons() const;
    void EndSkeletons();
    void ShowWhoWasAway();
    void PlayHideAnimations();
    void OnHidden(const Engine::Ref<RoomItemHideAnimation>& animation);
    void Complete() { OnComplete.Fire(this); }
};

}  // namespace Zadodir
