// What somebody says in a dialog, typed letter by letter beside them.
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

    // The side for which the template is.
    Zadodir::CharacterPosition CharacterPosition = Zadodir::CharacterPosition::Left;
    Engine::Ref<ImageWrapper> DialogBack, ArrowCommon;  // said
    Engine::Ref<ImageWrapper> DialogCloud, ArrowCloud;  // thought
    Engine::Ref<ImageWrapper> CharacterNameBack, IconNext;
    Engine::Ref<TextWrapper> CharacterName, DialogText;
    Engine::Ref<Engine::Object> ScaledTransform;
    Engine::Color NextIconCommonColor, NextIconCloudColor;
    Engine::Color PastColor;  // of its paper, once there is an answer
    float GapToHead = 0;      // of who has said it

    void Setup(const DialogInfo& dialog, const PhraseInfo& phrase);
    void Show(DialogCharacter& character, const DialogCharactersLayout& area);
    void MarkAsPastMessage();
    bool IsOfOneOf(const std::vector<Engine::Ref<DialogCharacter>>& characters) const;
    bool StopAnimation();  // shows all of the text; false when it was there already

    static void Describe(Engine::Fields<DialogBubble>& f);

    void Destroyed() override;

private:
    void StandBeside(const DialogCharacter& character, const DialogCharactersLayout& area);
    void StandFromEdge(float distance);
    float LettersShown() const { return _lettersShown; }
    void ShowLetters(float count);

    Engine::Owned<Engine::TextAnimator> _letters;
    Engine::Ref<DialogCharacter> _character;
    std::string _speaker;
    bool _isThought = false;
    float _besideBody = 0;  // from the edge of the screen
    float _lettersShown = 0;
    Engine::Tween _scaleTween, _textTween;
};

// The bubbles of a dialog, the newest on top.
class DialogBubblesRoot final : public Engine::Component {
public:
    std::vector<Engine::Ref<DialogBubble>> BubbleFabs;  // one for each side

    void Init();  // the templates themselves are never seen
    Engine::Ref<DialogBubble> CreateAndShowDialogBubble(const DialogInfo& dialog, const PhraseInfo& phrase,
                                                        CharacterPosition position);
    // What others have said would seem to be said by whoever has taken their place.
    void HideThoseOfOthers(const std::vector<Engine::Ref<DialogCharacter>>& present);
    void Clear();

    static void Describe(Engine::Fields<DialogBubblesRoot>& f);

private:
    std::vector<Engine::Ref<DialogBubble>> _allDialogBubbles;
};

}  // namespace Zadodir
