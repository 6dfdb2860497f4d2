#include "game/app/LoadingStarter.h"

#include "engine/time/Clock.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/app/LoadingScreen.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/camera/Snapshot.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/SceneController.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/ui/controls/ProgressBar.h"
#include "game/ui/widgets/Effects.h"
#include "game/ui/widgets/ImageWrapper.h"

namespace Zadodir {

using Tarvik::EventManager;

// ---- LoadingStarter ------------------------------------------------------------------------------------

void LoadingStarter::Describe(Engine::Fields<LoadingStarter>& f) {
    f.Value("LoadingCamera", &LoadingStarter::LoadingCamera);
    PARTS(f, ProgressBar);
}

void LoadingStarter::Init() {
    InitManagers();
    AddManager<UpgradeManager>(GameState::Instance().Get<ProgressController>().MaxProgressLevel());
    UpdateText(0);
    _subscriptions.When<LoadingProgressChanged>(this, &LoadingStarter::OnProgress);
    _subscriptions.When<Scene_MainSceneLoaded>(this, &LoadingStarter::OnLoaded);
    EventManager::Fire(Loading_Open{this});
}

void LoadingStarter::OnProgress(const LoadingProgressChanged& e) {
    UpdateText(e.NormalizedProgress);
}
void LoadingStarter::UpdateText(float progress) {
    if (ProgressBar) ProgressBar->Setup(progress);
}

void LoadingStarter::OnMainSceneLoaded() {
    if (LoadingCamera) LoadingCamera->Destroy();
}

// ---- KitchenLoadingStarter -----------------------------------------------------------------------------

void KitchenLoadingStarter::Describe(Engine::Fields<KitchenLoadingStarter>& f) {
    f.Base<LoadingStarter>();
    PARTS(f, BackImage, TopPhotoImage, Clapperboard, FadeBack, AdviceText);
    f.Value("RoomPhoto", &KitchenLoadingStarter::RoomPhoto);
    f.Value("duration", &KitchenLoadingStarter::Duration);
    f.Value("rotation", &KitchenLoadingStarter::ZRotation);
}

void KitchenLoadingStarter::Init() {
    LoadingStarter::Init();
    AdviceText->SetActive(true);
    if (Snapshot::CurrentSprite) {
        BackImage->SetupSprite(Snapshot::CurrentSprite);
        // `BackImage` covers the screen without distorting its picture.
        const Engine::Vec2 picture = Snapshot::CurrentSprite->Size, screen = BackImage->Owner().Size();
        BackImage->Owner().SetSize(picture * std::max(screen.X / picture.X, screen.Y / picture.Y));
        BackImage->SetColor(Engine::Color::White());
        if (RoomPhoto) RoomPhoto->SetupSprite(Snapshot::CurrentFor(RoomPhoto->Owner().Size()));
    }
    FadeBack->Show();
    EventManager::Fire(KitchenLoading_Open{this});
    Clapperboard->ShowClapperboard();

    Engine::Ref<Engine::Object> photo = &TopPhotoImage->Owner();
    photo->SetLocalScale({1, 1, 1});
    TweenHelper::ReplaceSequence(this, _photoSwing)
        .Append(TurnTo(photo, -ZRotation, 0))
        .Append(TurnTo(photo, ZRotation, Duration / 2))
        .Append(TurnTo(photo, -ZRotation, Duration / 2))
        .Loops(Engine::Endless);
}

void KitchenLoadingStarter::OnMainSceneLoaded() {
    LoadingStarter::OnMainSceneLoaded();
    BackImage->Image()->SetEnabled(false);
    FadeBack->Hide();
    _photoSwing.Kill();
    ScaleTo(&TopPhotoImage->Owner(), 0, 0.4f);
    ScaleTo(&ProgressBar->Owner(), 0, 0.25f).Ease(Engine::Ease::InBack);
    Clapperboard->HideClapperboard();
    AdviceText->SetActive(false);
}

void KitchenLoadingStarter::DeInit() {
    LoadingStarter::DeInit();
    _photoSwing.Kill();
}

// ---- RoomLoadingStarter --------------------------------------------------------------------------------

void RoomLoadingStarter::Describe(Engine::Fields<RoomLoadingStarter>& f) {
    f.Base<LoadingStarter>();
    f.Value("LoadingImage", &RoomLoadingStarter::LoadingImage);
    f.Value("FadeGroup", &RoomLoadingStarter::FadeGroup);
}

void RoomLoadingStarter::Init() {
    _opened = Engine::Clock::Current().Now();
    TweenHelper::CheckSequences();
    LoadingStarter::Init();
    if (LoadingImage) LoadingImage->Setup();
}

void RoomLoadingStarter::OnMainSceneLoaded() {
    LoadingStarter::OnMainSceneLoaded();
    if (!FadeGroup) return;
    // The fade doesn't begin before the loading screen's minimum time is over.
    const std::string scene = Owner().GetScene()->Name();
    const float rest =
        SceneController::GetMinimumLoadingTime(scene) - (Engine::Clock::Current().Now() - _opened);
    FadeTo(FadeGroup, 0, SceneController::GetLoadingTransitionTime(scene)).Delay(std::max(0.f, rest));
}

}  // namespace Zadodir
