// What a thing of the room does when it is tapped or arrives.
#pragma once

#include "engine/tween/Tween.h"
#include "game/room/items/RoomItemView.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

class TapProvider;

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

}  // namespace Zadodir
