// What a thing of the room does when it is tapped or arrives.
#pragma once

#include "engine/skeleton/Skeleton.h"
#include "engine/tween/Tween.h"
#include "game/room/items/RoomItemView.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

// It hops up and squashes as it lands.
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

    void Destroyed() override;

private:
    Engine::Sequence _seq;
    float _defaultYPosition = 0, _defaultYScale = 1;
};

// What belongs to a thing, such as its guests, comes when the thing has: one object below it after the other, or all
// of them little by little, as the evening does. Guests may also walk in from behind their seats.
class RoomItemArrival final : public Engine::Component, public IRoomItemView {
public:
    float Delay = 1.1f;
    float FadeTime = 0;  // seconds; 0: they pop up
    float WalkSpeed = 0;

    void SetupVariant(const std::string& variant) override;
    void ShowVariant(const std::string& variant) override;
    void HideView() override { SetupVariant(""); }

    static void Describe(Engine::Fields<RoomItemArrival>& f);

    void Destroyed() override;

private:
    // Somebody on his way to a seat. Of his pictures only the first one walks: the others belong in front of the table.
    struct Walker {
        Engine::Ref<Engine::Object> Guest;
        std::vector<Engine::Ref<Engine::Skeleton>> Pictures;
        std::string Seated;  // what he does there
    };

    void Finish();
    void WalkIn(Engine::Object& guest, float start);
    void SitDown(const Engine::Ref<Engine::Object>& guest);

    Engine::Sequence _seq;
    std::vector<Walker> _walkers;
    bool _isThere = false, _isNew = false;
};

// A skeleton comes up along an edge that runs over it.
class SkeletalAppearAnimation final : public Engine::Component {
public:
    Engine::Ref<Engine::Skeleton> Anim;
    float AnimTime = 2;
    bool DirectionToggle = false;       // upwards
    Engine::Vec2 VerticalBounds{0, 1};  // from where to where, as shares of its height

    void ShowAppearAnimation();
    // On the way that the edge takes.
    float StartHeight() const { return DirectionToggle ? VerticalBounds.X : 1 - VerticalBounds.Y; }
    float EndHeight() const { return DirectionToggle ? VerticalBounds.Y : 1 - VerticalBounds.X; }

    static void Describe(Engine::Fields<SkeletalAppearAnimation>& f);

    void Destroyed() override;

private:
    float Height() const { return _material->GetFloat("_Value"); }
    void SetHeight(float height) { _material->SetFloat("_Value", height); }
    void Finish();

    Engine::Sequence _seq;
    std::shared_ptr<Engine::Material> _material;
};

// Its skeleton plays something once, and then goes on as before.
class RoomClickAnimation final : public RoomItemViewBase<SceneSkeletonWrapper> {
public:
    std::string AnimationOnClick;
    float StartAnimTime = 0;
    bool HideIfNoAnimSet = false;  // it is only seen while it plays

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

// Fills up under a finger that is held on something whose look can be changed.
class ImprovementChangeTapAnimation final : public Engine::Component {
public:
    Engine::Ref<SceneSkeletonWrapper> Animation;

    static void Describe(Engine::Fields<ImprovementChangeTapAnimation>& f);

    void Started() override;

private:
    void OnLongPress(const Engine::Vec3& position);
    void Hide() { Owner().SetActive(false); }
};

// Tells who only taps on such a thing that there is more to it.
class ImprovementChangeHint final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ImprovementChangeHint>&) {}

    void Started() override;

private:
    void Show(const Engine::Vec3& position);
};

}  // namespace Zadodir
