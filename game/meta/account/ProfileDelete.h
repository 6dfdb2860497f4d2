// The deletion of the player's account: sends a request to the support, and then logs the player out.
#pragma once

#include "engine/time/Promise.h"
#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseManager.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;

class ProfileDeleteManager final : public SceneManager<ProfileDeleteManager> {
public:
    static bool IsAvailable();
    static Engine::Promise<bool> SendProfileDeleteRequest();  // resolves with whether the request has arrived
    static void ShowProfileDeleteWindow();
};

class ProfileDeleteWindow final : public BaseWindow {
public:
    // The three pages: a warning, the last warning, and the news that the request was sent.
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
};

}  // namespace Zadodir
