// Keeps the player's name. A name that the game has made up is saved as a code, which reads differently in each
// language.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/core/player/NameGenerator.h"
#include "game/core/player/ProfanityChecker.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class PlayerInfoState final : public BaseState {
public:
    std::string UserId;
    std::string DisplayName;               // a code of NameGenerator, or what the player has written
    bool HasIntroducedNameChange = false;  // the player has seen the NameWindow

    static void Describe(Engine::Fields<PlayerInfoState>& f);
};

class PlayerInfoController final : public StateControllerOf<PlayerInfoState, BaseState> {
public:
    explicit PlayerInfoController(GameState& owner);

    Tarvik::EventBus<std::string> OnPlayerNameChanged;  // fired with the name as it is saved

    // ---- Names as they are shown
    std::string GetPlayerName();
    std::string GetName(const std::string& rawName) const { return TranslateNameCode(rawName); }
    std::string TranslateNameCode(const std::string& code) const;

    // ---- Names as they are saved
    const std::string& GetRawName() const { return State->DisplayName; }
    std::string GetNewNameCode() { return _nameGenerator.GetNewNameCode(); }
    void SetNewName(const std::string& nameCode);
    // Takes the name if it isn't a name code and the profanity checker lets it pass. Calls back with the
    // sanitized name and whether it was taken, but not if another name is set or tried meanwhile.
    void SetNewNameUserInput(const std::string& name,
                             const std::function<void(const std::string&, bool)>& callback);

    bool HasIntroducedNameChange() const { return State->HasIntroducedNameChange; }
    void SetNameChangeAsSeen();

    void PostLoad() override;
    void Reset() override;

private:
    void UseLanguage();

    NameGenerator _nameGenerator;
    std::unique_ptr<IProfanityChecker> _profanityChecker;
    int _checks = 0;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
