// Access to the support: its page, and tickets with data about the player.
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
    static bool IsActive();
    static void ShowFaq() { OpenPage(); }
    static void ShowConversation() { OpenPage(); }

    // Resolves with the answer, whether or not the request was successful.
    Engine::Promise<Tarvik::WebResponse> CreateIssue(const std::string& title, const std::string& message);
    Engine::Json CreateCustomFields() const;  // the data that CreateIssue adds to a ticket

private:
    static bool HasPage();
    static void OpenPage();
    std::string GetAbTestInfo() const;
};

}  // namespace Zadodir
