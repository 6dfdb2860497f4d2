#include "game/core/player/PlayerInfoController.h"

#include "engine/time/Task.h"
#include "framework/utils/StringTools.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/configs/Configs.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"

namespace Zadodir {

void PlayerInfoState::Describe(Engine::Fields<PlayerInfoState>& f) {
    f.Base<BaseState>();
    f.Value("UserId", &PlayerInfoState::UserId);
    f.Value("DisplayName", &PlayerInfoState::DisplayName);
    f.Value("HasIntroducedNameChange", &PlayerInfoState::HasIntroducedNameChange);
}

PlayerInfoController::PlayerInfoController(GameState& owner) : StateControllerOf(owner) {
    if (Configs::Current().EnableCloud)
        _profanityChecker = std::make_unique<BraincloudProfanityChecker>();
    else
        _profanityChecker = std::make_unique<FakeProfanityChecker>();
}

void PlayerInfoController::PostLoad() {
    StateControllerOf::PostLoad();
    if (State->DisplayName.empty()) State->DisplayName = GetNewNameCode();
    UseLanguage();
    _subscriptions.End();
    _subscriptions.When<Settings_LanguageChanged>(this, [this] { UseLanguage(); });
}

void PlayerInfoController::UseLanguage() {
    _profanityChecker->Setup(Owner().Get<LocaleController>().CurrentLocaleCode());
}

void PlayerInfoController::Reset() {
    StateControllerOf::Reset();
    OnPlayerNameChanged.CleanUp();
}

std::string PlayerInfoController::GetPlayerName() {
    if (State->DisplayName.empty()) State->DisplayName = GetNewNameCode();
    return GetName(State->DisplayName);
}

std::string PlayerInfoController::TranslateNameCode(const std::string& code) const {
    return NameGenerator::NameCodeToLocString(code);
}

void PlayerInfoController::SetNewName(const std::string& nameCode) {
    ++_checks;  // the answer to a profanity check that is under way no longer counts
    if (std::exchange(State->DisplayName, nameCode) != nameCode)
        Owner().Get<PlayerStateController>().CountChoice();
    OnPlayerNameChanged.Fire(nameCode);
    Owner().Save(false);
}

void PlayerInfoController::SetNewNameUserInput(
    const std::string& name, const std::function<void(const std::string&, bool)>& callback) {
    static constexpr float LongestCheck = 30;
    const std::string clean = Tarvik::StringSanitizer::Sanitize(name, "the player's name");
    // Refuses a name that looks like a code, because codes are translated.
    if (NameGenerator::IsNameCode(clean)) {
        ++_checks;
        if (callback) callback(clean, false);
        return;
    }
    // Only the first answer to the latest check counts.
    const int check = ++_checks;
    const Engine::Ref<PlayerInfoController> self = this;
    const auto onChecked = [self, check, clean, callback](bool passed) {
        if (!self || check != self->_checks) return;
        ++self->_checks;
        if (passed) self->SetNewName(clean);
        if (callback) callback(clean, passed);
    };
    Engine::Tasks::Current().CallAfter(this, LongestCheck, {this, [onChecked] { onChecked(false); }},
                                       Engine::TimeKind::Real);
    _profanityChecker->CheckString(clean, onChecked);
}

void PlayerInfoController::SetNameChangeAsSeen() {
    State->HasIntroducedNameChange = true;
    Owner().Save(false);
}

}  // namespace Zadodir
