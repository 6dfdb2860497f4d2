// The area for the characters of a phrase, who stand side by side from both edges inwards.
#pragma once

#include "engine/time/Promise.h"
#include "game/room/dialogs/DialogCharacter.h"

namespace Zadodir {

class DialogCharactersLayout final : public Engine::Component {
public:
    using Characters = std::vector<Engine::Ref<DialogCharacter>>;
    using Dialog = std::shared_ptr<const DialogInfo>;

    // Resolves with the phrase's characters, or is rejected if one of them can't be loaded. If another call
    // follows before that, the promise may stay pending.
    Engine::Promise<Characters> LoadAndShowCharacters(const Dialog& dialog, const PhraseInfo& phrase);
    void HideAllCharacters();
    void ClearActiveCharacters() { _activeCharacters.clear(); }
    void ClearCachedCharacters();
    void SetupGroupSettings(Engine::Ref<GroupDialogCharactersSettings> settings) {
        _dialogCharactersSettings = settings;
    }

    static void Describe(Engine::Fields<DialogCharactersLayout>&) {}

private:
    struct Request;

    void Join(const std::shared_ptr<Request>& request, size_t place, Engine::Ref<DialogCharacter> character);
    Engine::Promise<Engine::Ref<DialogCharacter>> LoadCharacter(const std::string& restaurant,
                                                                const GameCharacterInfo& info);
    Engine::Ref<DialogCharacter> FindCached(const GameCharacterInfo& info) const;
    void ShowCharacters();
    void ShowSide(CharacterPosition side);
    void OffsetByDimension(const Characters& side, size_t index) const;

    std::shared_ptr<Request> _request;
    Characters _activeCharacters;  // the characters of the current phrase
    Characters _cachedCharacters;  // also those of earlier phrases
    Engine::Ref<GroupDialogCharactersSettings> _dialogCharactersSettings;
};

}  // namespace Zadodir
