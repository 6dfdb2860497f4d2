#include "game/app/StartStarter.h"

#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "engine/time/Clock.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Image.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/configs/Configs.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/BackButtonManager.h"

namespace Zadodir {

using Engine::Loop;

static constexpr const char* AgreementKey = "SecletValue";
static constexpr float TipsFade = 0.5f;

void StartStarter::Describe(Engine::Fields<StartStarter>& f) {
    PARTS(f, StartButton, UserAgreementButton, PolicyButton, SecletToggle, OnImage, Tips, TipsText);
    f.Value("WeChatLoginButton", &StartStarter::WeChatLoginButton);
}

void StartStarter::Init() {
    InitManagers();
    AddManager<StartBackButtonManager>();
    StartButton->RemoveAllAndAddListener({this, &StartStarter::LoginAsGuest});
    UserAgreementButton->RemoveAllAndAddListener({this, &StartStarter::OpenAgreement});
    PolicyButton->RemoveAllAndAddListener({this, &StartStarter::OpenPolicy});
    SecletToggle->RemoveAllAndAddListener({this, &StartStarter::OnToggle});

    Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    if (WeChatLoginButton) {
        WeChatLoginButton->RemoveAllAndAddListener({this, &StartStarter::LoginByWeChat});
        if (publisher && publisher->GetChannel("partner")) WeChatLoginButton->Hide();
    }
    IsSeclet(publisher && !publisher->LoadOrSaveData(AgreementKey).empty());
}

void StartStarter::IsSeclet(bool on) {
    _isOn = on;
    OnImage->SetActive(on);
}

void StartStarter::OnToggle() {
    if (Engine::Ref<VelkManager> publisher = VelkManager::Instance())
        publisher->LoadOrSaveData(AgreementKey, _isOn ? "" : "1");
    IsSeclet(!_isOn);
}

void StartStarter::OpenAgreement() {
    if (Engine::Ref<VelkManager> publisher = VelkManager::Instance()) publisher->OpenUserAgreementByWeb();
}
void StartStarter::OpenPolicy() {
    if (Engine::Ref<VelkManager> publisher = VelkManager::Instance()) publisher->OpenPrivacy();
}

void StartStarter::OnLogin(bool isWeChat) {
    if (!_isOn) return OnSelectAnimation();
    Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    if (Configs::IsEditor() || !publisher) return StartGame();
    publisher->Login(isWeChat, {this, &StartStarter::StartGame});
}

void StartStarter::StartGame() {
    if (!_entering.IsRunning()) _entering = Run(EnterRoom());
}

// True while this device has yet to exchange progress with the cloud profile that the publisher's record
// names.
static bool IsProgressOnItsWay() {
    const Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    const std::string profile = publisher ? publisher->BrainCloudData.ProfileId : "";
    return !profile.empty() && !GameState::Instance().Get<PlayerStateController>().HasSeen(profile);
}

Engine::Task StartStarter::EnterRoom() {
    static constexpr double LongestWait = 3;  // seconds
    // The publisher's login sets `ProfileId` only after it has called `StartGame`.
    co_await Engine::NextFrame();
    const double end = Engine::Clock::Current().RealTime() + LongestWait;
    const auto canEnter = [end] {
        return !IsProgressOnItsWay() || Engine::Clock::Current().RealTime() > end;
    };
    co_await Engine::Until(canEnter);
    BrothwickContext::Instance().LoadingService().LoadRoomScene(
        GameState::Instance().Get<ProgressController>().CurrentEpisode().KitchenName);
}

void StartStarter::OnSelectAnimation() {
    _hint.Stop();
    _hint = Run(ShowTips());
    ScaleTo(&SecletToggle->Owner(), 1.05f, 0.2f)
        .Loops(3, Loop::BackAndForth)
        .OnComplete({this, &StartStarter::RestToggle});
}

void StartStarter::FadeTips(float alpha) {
    FadeTo(Tips, alpha, TipsFade);
    FadeTo(TipsText, alpha, TipsFade);
}
Engine::Task StartStarter::ShowTips() {
    Tips->Owner().SetActive(true);
    FadeTips(1);
    co_await Engine::NextFrame();
    const auto isTouched = [] { return Engine::Input::Current().IsPointerPressed(); };
    co_await Engine::Until(isTouched);
    FadeTips(0);
    co_await Engine::Seconds(TipsFade);
    Tips->Owner().SetActive(false);
}
void StartStarter::RestToggle() {
    ScaleTo(&SecletToggle->Owner(), 1, 0.2f);
}

}  // namespace Zadodir
