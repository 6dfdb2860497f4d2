#include "game/room/dialogs/DialogBubble.h"

#include "engine/object/Object.h"
#include "engine/text/Text.h"
#include "engine/tween/Targets.h"
#include "engine/tween/TweenNode.h"
#include "game/room/dialogs/DialogCharactersLayout.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;

void DialogBubble::Describe(Engine::Fields<DialogBubble>& f) {
    f.Value("side", &DialogBubble::CharacterPosition);
    PARTS(f, DialogBack, ArrowCommon, DialogCloud, ArrowCloud, CharacterNameBack, IconNext, CharacterName,
          DialogText, ScaledTransform);
    f.Value("gap_to_body", &DialogBubble::GapToBody);
    f.Value("next_color", &DialogBubble::NextIconCommonColor);
    f.Value("next_color_cloud", &DialogBubble::NextIconCloudColor);
    f.Value("past_color", &DialogBubble::PastColor);
}

void DialogBubble::Setup(const DialogInfo& dialog, const PhraseInfo& phrase) {
    Owner().SetActive(true);
    _isThought = phrase.Thought;
    DialogText->SetupText(DialogManager::TranslatePhraseText(dialog, phrase));
    for (const auto& part : {DialogCloud, ArrowCloud}) part->Owner().SetActive(phrase.Thought);
    for (const auto& part : {DialogBack, ArrowCommon}) part->Owner().SetActive(!phrase.Thought);
    IconNext->Show();
    IconNext->SetColor(phrase.Thought ? NextIconCloudColor : NextIconCommonColor);
    ScaledTransform->SetLocalScale({0, 0, 0});
}

void DialogBubble::MarkAsPastMessage() {
    for (const auto& part : {ArrowCommon, ArrowCloud, IconNext}) part->Hide();
    StandFromEdge(_besideBody + GapToBody);
    for (const auto& part : {DialogBack, DialogCloud}) part->SetColor(PastColor);
    DialogText->Text()->SetAlpha(0.6f);
}

// Places the bubble with its arrow at the inner edge of the speaker's body.
void DialogBubble::StandBeside(const DialogCharacter& character, const DialogCharactersLayout& area) {
    const bool isLeft = CharacterPosition == Zadodir::CharacterPosition::Left;
    const DialogCharacterBounds::Box& body = character.Bounds().LockBounds;
    const float width = area.Owner().Size().X, edge = isLeft ? -width / 2 : width / 2;
    const float arrow = std::abs(ArrowCommon->Owner().GetAnchors().Position.X);
    Owner().SetSize({width, Owner().Size().Y});
    _besideBody = std::abs(body.Center.X - edge) + body.Size.X / 2;
    StandFromEdge(_besideBody - arrow);
}

void DialogBubble::StandFromEdge(float distance) {
    const float most = std::max(Owner().Size().X - ScaledTransform->Size().X, 0.f);
    const float padding = std::clamp(std::trunc(distance), 0.f, most);
    Engine::Anchors place = ScaledTransform->GetAnchors();
    place.Position.X = CharacterPosition == Zadodir::CharacterPosition::Left ? padding : -padding;
    ScaledTransform->SetAnchors(place);
}

void DialogBubble::Show(DialogCharacter& character, const DialogCharactersLayout& area) {
    StandBeside(character, area);
    _character = &character;
    _speaker = character.CharacterName();
    CharacterName->SetupText(DialogManager::TranslateCharacterName(_speaker));
    CharacterNameBack->SetColor(character.NameColor);

    ScaledTransform->SetLocalScale({0, 0, 0});
    _scaleTween.Kill();
    _scaleTween = Engine::ScaleTo(ScaledTransform, 1, TweenDuration).Ease(Engine::Ease::OutBack);

    _textTween.Kill();
    _letters = Engine::MakeOwned<Engine::TextAnimator>(DialogText->Text());
    const auto count = static_cast<float>(DialogText->Text()->Characters().size());
    ShowLetters(0);
    _textTween = TweenTo(Ref<DialogBubble>(this), &DialogBubble::LettersShown, &DialogBubble::ShowLetters,
                         count, count * SecondsPerLetter)
                     .Ease(Engine::Ease::Linear);
    if (!_isThought) character.Talk(count * SecondsPerLetter);
}

void DialogBubble::ShowLetters(float count) {
    _lettersShown = count;
    const int all = static_cast<int>(DialogText->Text()->Characters().size());
    for (int i = 0; i < all; ++i) _letters->SetAlpha(i, static_cast<float>(i) < count ? 1 : 0);
}

bool DialogBubble::IsOfOneOf(const std::vector<Ref<DialogCharacter>>& characters) const {
    return std::ranges::any_of(characters, [this](const Ref<DialogCharacter>& each) {
        return each->CharacterName() == _speaker && each->CharacterInfo()->Position == CharacterPosition;
    });
}

bool DialogBubble::StopAnimation() {
    if (!_textTween.IsPlaying()) return false;
    _textTween.Complete();
    if (_character) _character->StopTalking();
    return true;
}

// ---- DialogBubblesRoot -------------------------------------------------------------------------------

void DialogBubblesRoot::Describe(Engine::Fields<DialogBubblesRoot>& f) {
    f.List("templates", &DialogBubblesRoot::BubbleFabs).Required();
}

void DialogBubblesRoot::Init() {
    for (const Ref<DialogBubble>& original : BubbleFabs) original->Owner().SetActive(false);
}

Ref<DialogBubble> DialogBubblesRoot::CreateAndShowDialogBubble(const DialogInfo& dialog,
                                                               const PhraseInfo& phrase,
                                                               CharacterPosition position) {
    const auto original = std::ranges::find(
        BubbleFabs, position, [](const Ref<DialogBubble>& each) { return each->CharacterPosition; });
    if (original == BubbleFabs.end()) throw Engine::Error("There is no bubble for this side");
    const Ref<Engine::Object> copy = (*original)->Owner().Copy(&Owner());
    copy->SetSiblingIndex(0);
    const Ref<DialogBubble> bubble = copy->Get<DialogBubble>();
    bubble->Setup(dialog, phrase);
    for (const Ref<DialogBubble>& earlier : _allDialogBubbles) earlier->MarkAsPastMessage();
    _allDialogBubbles.push_back(bubble);
    return bubble;
}

void DialogBubblesRoot::HideThoseOfOthers(const std::vector<Ref<DialogCharacter>>& present) {
    const auto newest =
        std::ranges::find_if(_allDialogBubbles.rbegin(), _allDialogBubbles.rend(),
                             [&](const Ref<DialogBubble>& bubble) { return !bubble->IsOfOneOf(present); });
    // Older bubbles are hidden, too, so that no phrase is missing between those that stay.
    std::for_each(newest, _allDialogBubbles.rend(),
                  [](const Ref<DialogBubble>& bubble) { bubble->Owner().SetActive(false); });
}

void DialogBubblesRoot::Clear() {
    for (const Ref<DialogBubble>& bubble : std::exchange(_allDialogBubbles, {}))
        if (bubble) bubble->Owner().Destroy();
}

}  // namespace Zadodir
