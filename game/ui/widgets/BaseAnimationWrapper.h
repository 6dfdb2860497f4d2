// Plays skeletal animations, for example of characters, food and locks.
#pragma once

#include <memory>

#include "framework/events/EventBus.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Engine {
class Canvas;
class CanvasGroup;
class PlayedAnimation;
class Skeleton;
class SkeletonData;
class SkeletonState;
}  // namespace Engine

namespace Zadodir {

class BaseAnimationWrapper : public BaseWrapper<Engine::Skeleton> {
public:
    // Fired at the first end of an animation or loop after a call such as SetupAnimation, AddAnimation or
    // RewindToStartFrame.
    Tarvik::EventBus<> OnCompleteAnimation;
    // Fired when PlayFirstAnimation is called, or when an animation that was paused at its start goes on.
    Tarvik::EventBus<> OnStartAnimation;

    Engine::Ref<Engine::Skeleton> Animation() const;
    Engine::Ref<Engine::SkeletonState> PlaybackState() const;
    bool IsPlaybackStateActive() const { return PlaybackState().IsAlive(); }
    const std::shared_ptr<const Engine::SkeletonData>& SkeletonAsset() const;
    void SetupSkeletonData(std::shared_ptr<const Engine::SkeletonData> skeletonData);

    void SetupAnimation(std::string_view animName, bool loop, int trackIndex = 0);
    void AddAnimation(std::string_view animName, bool loop, int trackIndex = 0, float delay = 0);
    void PlayFirstAnimation(bool loop, int trackIndex = 0);
    void ClearTracks();
    void SetupSkin(std::string_view skinName);  // the new skin is visible at once

    void RewindToStartFrame(int trackIndex = 0);
    void RewindToEndFrame(int trackIndex = 0);
    void RewindToTime(float time, int trackIndex = 0);  // clamped to the animation's length
    float GetCurrentTime(int trackIndex = 0) const;     // -1 when the track has no animation
    float GetMaxTime(int trackIndex = 0) const;

    float TimeScale() const;
    void SetupTimeScale(float scale);  // takes effect even during a pause, and stays after it
    void SetupPause(bool pause);

    virtual void SetupSortingLayer(std::string_view layer, int order) = 0;
    virtual void SetupSortingOrder(int order) = 0;

    virtual void Initialize(bool overwrite);

private:
    Engine::Ref<Engine::SkeletonState> CheckedState() const;
    Engine::Ref<Engine::PlayedAnimation> CheckedEntry(int trackIndex) const;
    void OnComplete();

    float _timeScaleCache = 1;
    bool _timeScaleCached = false;  // true from SetupPause(true) to SetupPause(false)
};

class SceneSkeletonWrapper : public BaseAnimationWrapper {
public:
    bool DisableWhenOffscreen = false;  // pauses the animation when no camera sees it any more

    void SetupSortingLayer(std::string_view layer, int order) override;
    void SetupSortingOrder(int order) override;

    static void Describe(Engine::Fields<SceneSkeletonWrapper>& f);

    void VisibleChanged(bool visible) override;
};

class UiSkeletonWrapper : public BaseAnimationWrapper {
public:
    Engine::Ref<Engine::Canvas> SortingCanvas() const;
    float Alpha() const;
    void SetAlpha(float alpha);

    // Both functions apply to the whole canvas that the skeleton is in.
    void SetupSortingLayer(std::string_view layer, int order) override;
    void SetupSortingOrder(int order) override;

    void Created() override;
    void LateStep() override;

private:
    mutable Engine::Ref<Engine::Canvas> _sortingCanvas;
    Engine::Ref<Engine::CanvasGroup> _parentGroup;
};

class UiSkeletonPlainWrapper : public BaseWrapper<Engine::Skeleton> {};

}  // namespace Zadodir
