// Parts of the loading screens, such as the advice and the clapperboard.
#pragma once

#include "engine/object/Component.h"
#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"
#include "game/ui/widgets/AssetsHolder.h"

namespace Engine {
class Image;
class Sprite;
class Text;
}  // namespace Engine

namespace Zadodir {

class UiSkeletonWrapper;

// Shows one piece of advice after the other. Each is shown once before one is repeated.
class LoadingAdviceSwapper final : public Engine::Component {
public:
    static constexpr const char* AdviceLocalePath = "Windows.LoadingWindow.Advices.Advice_{0}";

    Engine::Ref<Engine::Text> AdviceText;
    float DelayBeforeFirstAdvice = 1, AdviceDuration = 5, AdviceSwapDuration = 2;  // in seconds

    void Init();
    void Created() override { Init(); }

    static void Describe(Engine::Fields<LoadingAdviceSwapper>& f);

private:
    Engine::Task ShowAdvices();
    std::string NextAdvice();

    // `_advices`: all; `_currentAdvices`: not yet shown in this round.
    std::vector<std::string> _advices, _currentAdvices;
};

// A spinner. After `WarningDelay` seconds a warning appears, or the spinner is hidden.
class LoadingAnim final : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> Animation;
    std::string AnimationName;
    Engine::Ref<Engine::Object> WarningObject;
    float WarningDelay = 5;
    bool HideInsteadOfWarning = false;

    void ShowWarning() { SetWarning(true); }
    void HideWarning() { SetWarning(false); }

    void Enabled() override;
    void Started() override { HideWarning(); }
    void Step() override;
    void Disabled() override { HideWarning(); }

    static void Describe(Engine::Fields<LoadingAnim>& f);

private:
    void SetWarning(bool on);

    float _warningDelay = 0;
};

class LoadingImageRandomizer final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> MainImage;
    std::vector<std::shared_ptr<const Engine::Sprite>> DefaultLoadingImages;
    std::vector<NamedSprite> RestaurantImages;  // replace the default ones on the way to their restaurant
    std::vector<NamedSprite> EpisodeCompletionSprites;  // only shown if their restaurant has all upgrades

    void Setup();

    static void Describe(Engine::Fields<LoadingImageRandomizer>& f);
};

// The caption below the photo of the room. It depends on whether none, some or all of the room's tasks are
// completed.
class PhotoCaption final : public Engine::Component {
public:
    static constexpr const char* LocalePath = "Restaurants.{0}.Photo.{1}_{2}";

    void Started() override;

    static void Describe(Engine::Fields<PhotoCaption>&) {}
};

class ClapperboardController final : public GameComponent {
public:
    Engine::Ref<UiSkeletonWrapper> AnimationWrapper;

    void SetAnimation(std::string_view animName);

    static void Describe(Engine::Fields<ClapperboardController>& f);
    void Started() override;  // selects the skin of the restaurant to which the player goes
};

// Closes the clapperboard over the screen and opens it again.
class ClapperboardLoading final : public Engine::Component {
public:
    void ShowClapperboard() { Play("wallpaper_closing"); }
    void HideClapperboard() { Play("wallpaper_opening"); }

private:
    void Play(std::string_view animation);
};

}  // namespace Zadodir
