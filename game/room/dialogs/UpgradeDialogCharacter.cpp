/*
 * Shows one character with a given emotion and makes it talk for a moment, by handing a made-up
 * dialog to a `DialogCharactersLayout`. `Init` reads the restaurant's name from the current scene
 * and has to come first: before it, and again after `DeInit`, `SetupEmotion` and `ShowCharacter`
 * return without doing anything. `SetupEmotion` turns a phrase index into an emotion and passes it
 * on to `ShowCharacter`.
 */
#include "game/room/dialogs/UpgradeDialogCharacter.h"

#include "framework/logger/Log.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

using Characters = DialogCharactersLayout::Characters;

// In seconds.
static constexpr float TalkDuration = 2.4f;

void UpgradeDialogCharacter::Describe(Engine::Fields<UpgradeDialogCharacter>& f) {
    f.Value("character", &UpgradeDialogCharacter::Character).Required();
    PARTS(f, DialogCharactersLayout);
}

void UpgradeDialogCharacter::Init() {
    _restaurant = GameState::Instance().Get<SceneController>().GetCurrentScene().GetRestaurantName();
    _isInit = true;
}

void UpgradeDialogCharacter::DeInit() {
    DialogCharactersLayout->ClearCachedCharacters();
    DialogCharactersLayout->SetupGroupSettings({});
    _isInit = false;
}

void UpgradeDialogCharacter::SetupEmotion(const UpgradeDialogInfo& upgradeDialogInfo, int32_t phraseIndex) {
    if (phraseIndex < 0 || !_isInit) return;
    const std::vector<UpgradeEmotionInfo>& emotions = upgradeDialogInfo.Emotions;
    // The signed cast makes this -1 for an empty list, so every index is then logged and nothing
    // is shown. With 3 emotions `last` is 2: index 5 is logged, and emotion 2 is shown instead.
    const auto last = static_cast<int32_t>(emotions.size()) - 1;
    if (phraseIndex > last)
        Tarvik::Log::TraceErrorFormat(GameLogTag::Window, "{0}: upgradeDialogInfo.Emotions[{1}] not found",
                                      upgradeDialogInfo.Event, phraseIndex);
    if (last >= 0) ShowCharacter(emotions[std::min(phraseIndex, last)].Type);
}

// `LoadAndShowCharacters` needs a dialog, so one with a single phrase is made up.
void UpgradeDialogCharacter::ShowCharacter(const std::string& emotion) {
    if (!_isInit) return;
    auto dialog = std::make_shared<DialogInfo>();
    dialog->RestaurantName = _restaurant;
    dialog->Phrases.push_back(
        {.Characters = {{.Name = Character, .Emotion = emotion, .Position = CharacterPosition::Left}}});
    const auto tell = [](const std::exception& failure) {
        Tarvik::Log::TraceError(GameLogTag::Window, failure.what());
    };
    const auto talk = [](const Characters& characters) {
        for (const auto& character : characters) character->Talk(TalkDuration);
    };
    // Talking needs the loaded characters, so it waits in `Then`. A failure is only logged, and
    // the window goes on without the character.
    DialogCharactersLayout->LoadAndShowCharacters(dialog, dialog->Phrases[0]).Then(talk).Catch(tell);
}

}  // namespace Zadodir
