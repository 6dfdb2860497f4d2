// The player's name. A name that the game has made up is kept as a code, which reads differently in each language.
#pragma once

#include <functional>

#include "framework/events/EventBus.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class PlayerInfoState final : public BaseState {};

class PlayerInfoController final : public StateControllerOf<PlayerInfoState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    Tarvik::EventBus<std::string> OnPlayerNameChanged;

    // There are no names yet.
    std::string GetPlayerName() const { return {}; }
    std::string GetRawName() const { return {}; }
    std::string GetNewNameCode() { return {}; }
    std::string TranslateNameCode(const std::string& code) const { return code; }
    void SetNewName(const std::string& /*nameCode*/) {}
    // Answers with the name as it can be shown, and whether it may be.
    void SetNewNameUserInput(const std::string& name,
                             const std::function<void(const std::string&, bool)>& callback) {
        if (callback) callback(name, false);
    }
    bool HasIntroducedNameChange() const { return false; }
    void SetNameChangeAsSeen() {}
};

}  // namespace Zadodir
