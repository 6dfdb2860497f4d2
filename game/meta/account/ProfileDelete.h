// Whoever wants their account deleted asks the support for it, and leaves this device as it was before them.
#pragma once

#include "engine/time/Promise.h"
#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseManager.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;

class ProfileDeleteManager final : public SceneManager<ProfileDeleteManager> {
public:
    ProfileDeleteManager() { Name = "ProfileDeleteManager"; }

    static bool IsAvailable();
    static Engine::Promise<bool> SendProfileDeleteRequest();  // whether it has arrived
    static void ShowProfileDeleteWindow();
};

class ProfileDeleteWindow final : public BaseWindow {
public:
    // A warning, the last one, and that the request was sent.
    std::vector<Engine::Ref<Engine::Object>> States;
    Engine::Ref<ButtonWrapper> AcceptWarningButton, DeleteButton, CompleteButton;
    Engine::Ref<Engine::Object> LoadingAnim;

    void Init() override;
    void DeInit() override;
    void ShowState(size_t stateIndex);

    static void Describe(Engine::Fields<ProfileDeleteWindow>& f);

private:
    void AllowClosing(bool isAllowed);
    void OnClickDeleteButton();
    void OnClickCompleteButton();
    void OnLogout();

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
