#include "game/room/dialogs/DialogCharactersLayout.h"

#include "engine/core/Text.h"
#include "engine/object/Object.h"
#include "game/core/state/GameState.h"
#include "game/room/dialogs/DialogManager.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;
using Character = Ref<DialogCharacter>;

struct DialogCharactersLayout::Request {
    std::shared_ptr<const DialogInfo> Dialog;  // owns the phrase
    const PhraseInfo* Phrase;
    Characters Found;  // in the order of the phrase
    size_t Missing;
    Promise<Characters> Answer;
};

// ---- Loading characters ------------------------------------------------------------------------------

Promise<DialogCharactersLayout::Characters> DialogCharactersLayout::LoadAndShowCharacters(
    const Dialog& dialog, const PhraseInfo& phrase) {
    for (const Character& character : _activeCharacters) {
        const bool stays =
            character && std::ranges::any_of(phrase.Characters, [&](const GameCharacterInfo& info) {
                return info.Name == character->CharacterName() && character->IsEmotionExists(info.Emotion);
            });
        if (character && !stays) character->Hide();
    }
    _activeCharacters.clear();
    const size_t count = phrase.Characters.size();
    const auto request = _request =
        std::make_shared<Request>(Request{dialog, &phrase, Characters(count), count, {}});
    const Ref<DialogManager> manager = DialogManager::Instance();
    if (!manager) return request->Answer;

    Ref<DialogCharactersLayout> self = this;
    const auto load = [self, request](const Ref<GroupDialogCharactersSettings>& settings) {
        if (!self || self->_request != request) return;
        self->_dialogCharactersSettings = settings;
        if (request->Phrase->Characters.empty()) request->Answer.Resolve({});
        for (size_t i = 0; i < request->Phrase->Characters.size(); ++i) {
            const auto join = [self, request, i](const Character& character) {
                if (self && self->_request == request) self->Join(request, i, character);
            };
            const auto fail = [request](const std::exception& failure) {
                request->Answer.Reject(Engine::Error(failure.what()));
            };
            self->LoadCharacter(request->Dialog->RestaurantName, request->Phrase->Characters[i])
                .Then(join)
                .Catch(fail);
        }
    };
    manager->GetGroupDialogCharactersSettingsAsync().Then(load);
    return request->Answer;
}

void DialogCharactersLayout::Join(const std::shared_ptr<Request>& request, size_t place,
                                  Character character) {
    const GameCharacterInfo& info = request->Phrase->Characters[place];
    const Ref<DialogManager> manager = DialogManager::Instance();
    character->Init(&info, manager ? manager->GetDialogCharacterLevel(*request->Dialog, info.Name) : 0);
    request->Found[place] = character;
    if (--request->Missing > 0) return;
    _activeCharacters = request->Found;
    ShowCharacters();
    request->Answer.Resolve(_activeCharacters);
}

Character DialogCharactersLayout::FindCached(const GameCharacterInfo& info) const {
    for (const Character& character : _cachedCharacters)
        if (character && character->CharacterName() == info.Name && character->IsEmotionExists(info.Emotion))
            return character;
    return {};
}

Promise<Character> DialogCharactersLayout::LoadCharacter(const std::string& restaurant,
                                                         const GameCharacterInfo& info) {
    if (Character known = FindCached(info)) return Promise<Character>::Resolved(known);
    Ref<DialogCharactersLayout> self = this;
    const auto copy = [self, info](const Character& original) {
        if (!self) return Character();
        Character known = self->FindCached(info);  // another phrase may have loaded it meanwhile
        if (!known && original)
            self->_cachedCharacters.push_back(known = original->Instantiate(&self->Owner()));
        if (!known)
            throw Engine::Error(Engine::Format("Character [{0}, {1}] not found", info.Name, info.Emotion));
        return known;
    };
    return DialogManager::Instance()->GetDialogCharacterAsync(restaurant, info.Name, info.Emotion).Then(copy);
}

void DialogCharactersLayout::HideAllCharacters() {
    for (const Character& character : _cachedCharacters)
        if (character) character->Hide();
}

void DialogCharactersLayout::ClearCachedCharacters() {
    _request = nullptr;
    _activeCharacters.clear();
    for (const Character& character : std::exchange(_cachedCharacters, {}))
        if (character) character->Owner().Destroy();
}

// ---- Positions ---------------------------------------------------------------------------------------

void DialogCharactersLayout::ShowCharacters() {
    ShowSide(CharacterPosition::Left);
    ShowSide(CharacterPosition::Right);
}

// Moves each character towards the one before it, until their bodies touch.
static void MoveTogether(const std::vector<Character>& side, bool isRight) {
    for (size_t i = 1; i < side.size(); ++i) {
        const DialogCharacterBounds &own = side[i]->Bounds(), &before = side[i - 1]->Bounds();
        float x = own.DimensionBounds.Center.X;
        if (isRight)
            x += std::abs(own.DimensionBounds.Right() - before.DimensionBounds.Left()) +
                 before.LeftBounds.Size.X + own.RightBounds.Size.X;
        else
            x -= std::abs(own.DimensionBounds.Left() - before.DimensionBounds.Right()) +
                 before.RightBounds.Size.X + own.LeftBounds.Size.X;
        side[i]->SetCenter({x, own.DimensionBounds.Center.Y});
    }
}

// Draws the character at the edge in front. Characters nearer to the middle than the speaker look back at the
// speaker.
static void ShowInOrder(const std::vector<Character>& side) {
    bool isSpeakerBehind = false;
    for (const Character& character : side) {
        character->SetLooksBack(isSpeakerBehind);
        isSpeakerBehind |= character->CharacterInfo()->Active;
    }
    for (size_t i = side.size(); i-- > 0;) {
        side[i]->Owner().SetSiblingIndex(SIZE_MAX);
        side[i]->Show();
    }
}

void DialogCharactersLayout::ShowSide(CharacterPosition side) {
    Characters present = _activeCharacters;
    std::erase_if(present,
                  [&](const Character& character) { return character->CharacterInfo()->Position != side; });
    if (present.empty()) return;

    Ref<GroupDialogCharacters> group;
    if (_dialogCharactersSettings)
        for (const Ref<GroupDialogCharacters>& each : _dialogCharactersSettings->Groups())
            if (!group && each->Compare(present)) group = each;
    // The character with the lowest `Weight` stands at the edge, unless a group sets the order.
    std::stable_sort(present.begin(), present.end(), [&](const Character& a, const Character& b) {
        return group ? group->GetSortComparison(*a, *b) < 0 : a->Bounds().Weight() < b->Bounds().Weight();
    });

    for (size_t i = 0; i < present.size(); ++i) OffsetByDimension(present, i);
    MoveTogether(present, side == CharacterPosition::Right);
    if (group)
        for (const Character& character : present) group->ApplyOffset(*character);
    ShowInOrder(present);
}

// Places one character of `side` beside those before it, from the edge inwards, on the area's ground.
void DialogCharactersLayout::OffsetByDimension(const Characters& side, size_t index) const {
    const Engine::Vec2 room = Owner().Size() / 2.f, size = side[index]->DimensionZone / 2.f;
    const bool isRight = side[index]->CharacterInfo()->Position == CharacterPosition::Right;
    float x = isRight ? room.X - size.X : size.X - room.X;
    for (size_t i = 0; i < index; ++i) x += isRight ? -side[i]->DimensionZone.X : side[i]->DimensionZone.X;
    side[index]->SetCenter({x, size.Y - room.Y});
}

}  // namespace Zadodir
