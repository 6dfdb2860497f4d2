// The starters of the loading screens, behind which the next scene opens.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/core/scenes/CommonStarter.h"

namespace Engine {
class CanvasGroup;
}

namespace Zadodir {

class ClapperboardLoading;
class FadeImage;
class ImageWrapper;
class LoadingImageRandomizer;
class ProgressBar;
struct LoadingProgressChanged;

class LoadingStarter : public CommonStarter<LoadingStarter> {
public:
    Engine::Ref<Engine::Object> LoadingCamera;  // destroyed once the next scene is loaded
    Engine::Ref<Zadodir::ProgressBar> ProgressBar;

    void Init() override;
    virtual void OnMainSceneLoaded();
    void UpdateText(float progress);

    static void Describe(Engine::Fields<LoadingStarter>& f);

private:
    void OnProgress(const LoadingProgressChanged& e);
    void OnLoaded() { OnMainSceneLoaded(); }

    Tarvik::Subscriptions _subscriptions;
};

class KitchenLoadingStarter final : public LoadingStarter {
public:
    Engine::Ref<ImageWrapper> BackImage;      // shows the last picture that a `Snapshot` took
    Engine::Ref<ImageWrapper> TopPhotoImage;  // swings to and fro
    Engine::Ref<ImageWrapper> RoomPhoto;      // the picture on `TopPhotoImage`
    Engine::Ref<ClapperboardLoading> Clapperboard;
    Engine::Ref<FadeImage> FadeBack;
    Engine::Ref<Engine::Object> AdviceText;
    float Duration = 2;  // seconds for a whole swing, there and back
    float ZRotation = 3;

    void Init() override;
    void DeInit() override;
    void OnMainSceneLoaded() override;

    static void Describe(Engine::Fields<KitchenLoadingStarter>& f);

private:
    Engine::OwnedSequence _photoSwing;
};

class RoomLoadingStarter final : public LoadingStarter {
public:
    Engine::Ref<LoadingImageRandomizer> LoadingImage;
    Engine::Ref<Engine::CanvasGroup> FadeGroup;  // fades out to show the next scene; may be absent

    void Init() override;
    void OnMainSceneLoaded() override;

    static void Describe(Engine::Fields<RoomLoadingStarter>& f);

private:
    float _opened = 0;
};

}  // namespace Zadodir
