// How the items of a room answer touches, and how they appear.
#pragma once

#include "engine/skeleton/Skeleton.h"
#include "engine/tween/Tween.h"
#include "game/room/items/RoomItemView.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

// The item hops up, and squashes as it lands.
class RoomItemPunchEffect final : public RoomItemViewBase<Engine::Object> {
public:
    float Duration = 0.6f;
    float PunchStrength = 1;
    bool PlayOnClick = true;
    std::vector<Engine::Ref<RoomItemPunchEffect>> OtherEffects;

    void SetupVariant(const std::string&) override;
    void ShowVariant(const std::string&) override { Play(); }
    void HideView() override {}
    void Play();

    static void Describe(Engine::Fields<RoomItemPunchEffect>& f);

private:
    Engine::OwnedSequence _seq;
    float _defaultYPosition = 0, _defaultYScale = 1;
};

// The child objects, such as the guests at a table, appear when their item is set up: they pop up one after
// the other, fade in, or walk in from beyond the edge of the screen.
class RoomItemArrival final : public Engine::Component, public IRoomItemView {
public:
    float Delay = 1.1f;
    float FadeTime = 0;  // in seconds; 0: the objects pop up or walk in
    float WalkSpeed = 0;

    void SetupVariant(const std::string& variant) override;
    void ShowVariant(const std::string& variant) override;
    void HideView() override { SetupVariant(""); }

    static void Describe(Engine::Fields<RoomItemArrival>& f);

private:
    // A guest on the way to a seat. Only the first of the guest's pictures walks; the others are hidden until
    // the guest sits down.
    struct Walker {
        Engine::Ref<Engine::Object> Guest;
        std::vector<Engine::Ref<Engine::Skeleton>> Pictures;
        std::string Seated;  // the animation that plays at the seat
    };

    void Finish();
    void WalkIn(Engine::Object& guest, float start);
    void SitDown(const Engine::Ref<Engine::Object>& guest);

    Engine::OwnedSequence _seq;
    std::vector<Walker> _walkers;
    bool _isThere = false, _isNew = false;
};

// Reveals a skeleton along a horizontal edge that moves up or down.
class SkeletalAppearAnimation final : public Engine::Component {
public:
    Engine::Ref<Engine::Skeleton> Anim;
    float AnimTime = 2;
    bool DirectionToggle = false;       // true: the edge moves upwards
    Engine::Vec2 VerticalBounds{0, 1};  // the lowest and highest place of the edge, as shares of the height

    void ShowAppearAnimation();
    // Where the edge starts and ends for the shader: shares of the height, measured from the side on which
    // the edge starts.
    float StartHeight() const { return DirectionToggle ? VerticalBounds.X : 1 - VerticalBounds.Y; }
    float EndHeight() const { return DirectionToggle ? VerticalBounds.Y : 1 - VerticalBounds.X; }

    static void Describe(Engine::Fields<SkeletalAppearAnimation>& f);

private:
    float Height() const { return _material->GetFloat("_Value"); }
    void SetHeight(float height) { _material->SetFloat("_Value", height); }
    void Finish();

    Engine::OwnedSequence _seq;
    std::shared_ptr<Engine::Material> _material;
};

// When the item is tapped, its skeleton plays `AnimationOnClick` once.
class RoomClickAnimation final : public RoomItemViewBase<SceneSkeletonWrapper> {
public:
    std::string AnimationOnClick;
    float StartAnimTime = 0;
    // true: shows the skeleton for this animation, and hides it afterwards if it has no idle animation
    bool HideIfNoAnimSet = false;

    void SetupVariant(const std::string& variant) override;
    void HideView() override {}
    void Play();
    std::string CurrentAnimationName() const;

    static void Describe(Engine::Fields<RoomClickAnimation>& f);

    void Started() override { _idleAnimName = CurrentAnimationName(); }
    void Disabled() override;

private:
    void RememberIdle();
    void OnComplete();

    bool _isAnimationPlaying = false;
    std::string _idleAnimName;
    std::optional<std::string> _variant;
};

// A marker that fills up beside the finger during a long press on an item whose look can be changed.
class ImprovementChangeTapAnimation final : public Engine::Component {
public:
    Engine::Ref<SceneSkeletonWrapper> Animation;

    static void Describe(Engine::Fields<ImprovementChangeTapAnimation>& f);

    void Started() override;

private:
    void OnLongPress(const Engine::Vec3& position);
    void Hide() { Owner().SetActive(false); }
};

// Tells the player, after a short tap on an item with several looks, that a long press changes its look.
class ImprovementChangeHint final : public Engine::Component {
public:
    int32_t LeastPriority = 0;  // items with a lower priority, such as the floor, are mostly tapped by chance

    static void Describe(Engine::Fields<ImprovementChangeHint>& f);

    void Started() override;

private:
    void Show(const Engine::Vec3& position, int32_t priority);
};

}  // namespace Zadodir
