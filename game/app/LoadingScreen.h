// The moving parts of the loading screens.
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

// Shows one advice after the other, each once before any comes again.
class LoadingAdviceSwapper final : public Engine::Component {
public:
    static constexpr const char* AdviceLocalePath = "Windows.LoadingWindow.Advices.Advice_{0}";

    Engine::Ref<Engine::Text> AdviceText;
    float DelayBeforeFirstAdvice = 1, AdviceDuration = 5, AdviceSwapDuration = 2;  // seconds

    void Init();
    void Created() override { Init(); }

    static void Describe(Engine::Fields<LoadingAdviceSwapper>& f);

private:
    Engine::Task ShowAdvices();
    std::string NextAdvice();

    std::vector<std::string> _advices, _currentAdvices;  // all, and those still to come in this round
};

// A spinner. When loading takes long it gives way to a warning, or just goes.
class LoadingAnim final : public Engine::Component {
public:
    Engine::Ref<UiSkeletonWrapper> Animation;
    std::string AnimationName;
    Engine::Ref<Engine::Object> WarningObject;
    float WarningDelay = 5;  // seconds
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

// Chooses the picture of a loading screen: the one of the restaurant where the player is going, or any of the usual ones.
// Restaurants that are finished join in.
class LoadingImageRandomizer final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> MainImage;
    std::vector<std::shared_ptr<const Engine::Sprite>> DefaultLoadingImages;
    std::vector<NamedSprite> RestaurantImages;          // stand in for the usual ones
    std::vector<NamedSprite> EpisodeCompletionSprites;  // by episode

    void Setup();

    static void Describe(Engine::Fields<LoadingImageRandomizer>& f);
};

// What Grandma has written under the photo of the room. It is true of the room as it is today.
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
    void Started() override;  // in the colours of the restaurant
};

// Closes over the screen and opens again.
class ClapperboardLoading final : public Engine::Component {
public:
    void ShowClapperboard() { Play("wallpaper_closing"); }
    void HideClapperboard() { Play("wallpaper_opening"); }

private:
    void Play(std::string_view animation);
};

}  // namespace Zadodir
