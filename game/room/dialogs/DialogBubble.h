// The speech bubble of a character in a dialog. Its text is typed letter by letter.
#pragma once

#include "engine/core/Math.h"
#include "engine/object/Component.h"
#include "engine/text/TextAnimator.h"
#include "engine/tween/Tween.h"
#include "game/room/dialogs/DialogsConfig.h"

namespace Zadodir {

class DialogCharacter;
class DialogCharactersLayout;
class ImageWrapper;
class TextWrapper;

class DialogBubble final : public Engine::Component {
public:
    static constexpr float TweenDuration = 0.3f, SecondsPerLetter = 0.033f;

    // The side of the screen for which this template is made.
    Zadodir::CharacterPosition CharacterPosition = Zadodir::CharacterPosition::Left;
    Engine::Ref<ImageWrapper> DialogBack, ArrowCommon;  // used for spoken phrases
    Engine::Ref<ImageWrapper> DialogCloud, ArrowCloud;  // used for thoughts
    Engine::Ref<ImageWrapper> CharacterNameBack, IconNext;
    Engine::Ref<TextWrapper> CharacterName, DialogText;
    Engine::Ref<Engine::Object> ScaledTransform;
    Engine::Color NextIconCommonColor, NextIconCloudColor;
    Engine::Color PastColor;  // the background colour of a bubble once a newer bubble has appeared
    float GapToBody = 0;      // the distance between a past bubble and its character's body, if there is room

    void Setup(const DialogInfo& dialog, const PhraseInfo& phrase);
    void Show(DialogCharacter& character, const DialogCharactersLayout& area);
    void MarkAsPastMessage();
    bool IsOfOneOf(const std::vector<Engine::Ref<DialogCharacter>>& characters) const;
    bool StopAnimation();  // shows the whole text; false if it was shown already

    static void Describe(Engine::Fields<DialogBubble>& f);

private:
    void StandBeside(const DialogCharacter& character, const DialogCharactersLayout& area);
    void StandFromEdge(float distance);
    float LettersShown() const { return _lettersShown; }
    void ShowLetters(float count);

    Engine::Owned<Engine::TextAnimator> _letters;
    Engine::Ref<DialogCharacter> _character;
    std::string _speaker;
    bool _isThought = false;
    float _besideBody = 0;  // from the side of the characters' area to the inner edge of the character's body
    float _lettersShown = 0;
    Engine::OwnedTween _scaleTween, _textTween;
};

// The bubbles of a dialog, with the newest one at the top.
class DialogBubblesRoot final : public Engine::Component {
public:
    std::vector<Engine::Ref<DialogBubble>> BubbleFabs;  // one template for each side of the screen

    void Init();
    Engine::Ref<DialogBubble> CreateAndShowDialogBubble(const DialogInfo& dialog, const PhraseInfo& phrase,
                                                        CharacterPosition position);
    // Hides the newest bubble whose speaker has left or changed sides, and all older ones.
    void HideThoseOfOthers(const std::vector<Engine::Ref<DialogCharacter>>& present);
    void Clear();

    static void Describe(Engine::Fields<DialogBubblesRoot>& f);

private:
    std::vector<Engine::Ref<DialogBubble>> _allDialogBubbles;
};

}  // namespace Zadodir
