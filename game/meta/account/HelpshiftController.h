// The way to the support: its page, and tickets that tell who writes.
#pragma once

#include "engine/platform/Json.h"
#include "engine/time/Promise.h"
#include "framework/web/WebRequestManager.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class HelpshiftController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    static bool IsAvailable();
    static bool IsActive();  // players are offered the way there
    static void ShowFaq() { OpenPage(); }
    static void ShowConversation() { OpenPage(); }

    // Resolves with the answer, good or bad.
    Engine::Promise<Tarvik::WebResponse> CreateIssue(const std::string& title, const std::string& message);
    Engine::Json CreateCustomFields() const;  // what the support is told of the player

private:
    static bool HasPage();  // that this device can open
    static void OpenPage();
    std::string GetAbTestInfo() const;
};

}  // namespace Zadodir
