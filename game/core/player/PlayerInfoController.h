// The player's name. A name that the game has made up is kept as a code, which reads differently in each language.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/core/player/NameGenerator.h"
#include "game/core/player/ProfanityChecker.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class PlayerInfoState final : public BaseState {
public:
    std::string UserId;
    std::string DisplayName;               // as it is kept: a code, or what the player has written
    bool HasIntroducedNameChange = false;  // the player has seen that it can be changed

    static void Describe(Engine::Fields<PlayerInfoState>& f);
};

class PlayerInfoController final : public StateControllerOf<PlayerInfoState, BaseState> {
public:
    explicit PlayerInfoController(GameState& owner);

    Tarvik::EventBus<std::string> OnPlayerNameChanged;  // with the name as it is kept

    // ---- To be shown
    std::string GetPlayerName();
    std::string GetName(const std::string& rawName) const { return TranslateNameCode(rawName); }  // anybody's
    std::string TranslateNameCode(const std::string& code) const;

    // ---- As it is kept
    const std::string& GetRawName() const { return State->DisplayName; }
    std::string GetNewNameCode() { return _nameGenerator.GetNewNameCode(); }
    void SetNewName(const std::string& nameCode);
    // Takes the name if others may read it. Answers, sooner or later, with what is left of it, and whether it was taken.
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
