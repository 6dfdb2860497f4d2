/*
 * Shows the selected letter, or an empty pane when there is none. `Setup` stores the letter before
 * anything else, because the button and the timer are derived from `Data`, then fills the texts
 * and at last asks for the picture. The picture comes through a promise, perhaps after another
 * letter was selected, so it is checked against `Data` before it is shown. Pressing the button
 * closes the window and then runs the letter's action.
 */
#include "game/meta/inbox/InboxMessageView.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/locale/LocaleController.h"
#include "game/meta/inbox/InboxWindow.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/ui/lists/ScrollAreaMask.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void InboxMessageView::Describe(Engine::Fields<InboxMessageView>& f) {
    using View = InboxMessageView;
    PARTS(f, FromText, BodyText, Timer, TimerBlock, HeaderBlock, ButtonsBlock, NotSelectedBlock, MessageImage,
          Avatar, MessageViewport, MessageScroll, MessageScrollMask, GoButton, GetButton);
    f.Value("full_viewport", &View::FullViewportSize);
    f.Value("with_button_viewport", &View::WithButtonViewportSize);
    f.Value("title_format", &View::TitleFormat);
}

// Null `data` is valid and clears the pane; `DeInit` relies on this.
void InboxMessageView::Setup(const std::shared_ptr<InboxMessageData>& data,
                             const Engine::Ref<InboxWindow>& owner) {
    Data = data;
    _owner = owner;
    const bool isChosen = data != nullptr;
    NotSelectedBlock->SetActive(!isChosen);
    HeaderBlock->SetActive(isChosen);
    MessageViewport->SetActive(isChosen);
    // The former picture is hidden at once, since `ShowPicture` isn't called for a letter without
    // a request.
    SetActive(MessageImage, false);
    Avatar->Setup(isChosen ? data->AvatarId : VanityItemId::Empty);
    SetupButton();
    SetupTimer();
    // The return comes after `SetupButton` and `SetupTimer`, so that they also hide their parts
    // when no letter is selected.
    if (!isChosen) return;

    FromText->SetupText({LocaleController::Translate("Windows.InboxWindow.From"), " ", data->SenderName});
    // With the default format, the title "Hi" and the body "Text" give "Hi", an empty line and
    // "Text".
    BodyText->SetupText({Engine::Format(TitleFormat, data->TitleText), "\n\n", data->BodyText});
    MessageScroll->SetVerticalPosition(1);
    MessageScrollMask->Init();
    if (!data->InnerImageRequest) return;
    // The view may be gone when the picture arrives, hence the check of `self`. Letters are
    // compared by pointer, which is reliable because the captured `data` keeps the letter alive,
    // so its address can't be taken by another.
    const auto show = [self = Engine::Ref<InboxMessageView>(this), data](const auto& picture) {
        if (self && self->Data == data) self->ShowPicture(picture);
    };
    data->InnerImageRequest().Then(show);
}

void InboxMessageView::ShowPicture(const InboxMessageData::Sprite& picture) {
    SetActive(MessageImage, picture != nullptr);
    if (!picture) return;
    MessageImage->SetSprite(picture);
    // The size is reset first, or the scale below would start from the size left by the former
    // picture.
    MessageImage->SetNativeSize();
    Engine::Object& image = MessageImage->Owner();
    const Engine::Vec2 room = image.Parent()->Size(), size = image.Size();
    // Shrinks the picture to fit its parent and keeps its proportions. A picture of 1000 x 500 in
    // a room of 500 x 400 is scaled by min(1, 0.5, 0.8) = 0.5 to 500 x 250. The limit of 1 keeps
    // small pictures from being enlarged.
    image.SetSize(size * std::min({1.f, room.X / size.X, room.Y / size.Y}));
}

void InboxMessageView::SetupTimer() {
    // The timer is only set up for a letter with limited time, and its result can still hide the
    // block.
    TimerBlock->SetActive(Data && Data->IsLimitedTimeMessage() &&
                          Timer->Setup(Data->MessageInfo->End(), 1, TimePrecision::Minutes, 1));
}

// ---- The button --------------------------------------------------------------------------------------

void InboxMessageView::SetupButton() {
    // Both buttons are reset, because the former letter may have used the other one.
    for (const Engine::Ref<ButtonWrapper>& button : {GoButton, GetButton}) {
        button->RemoveAllListeners();
        button->Owner().SetActive(false);
    }
    const bool isGift = Data && Data->MessageInfo->ActionType() == MessageActionType::Reward;
    // A gift loses its button once it is viewed, which for gifts means taken. Other letters keep
    // theirs however often they are opened.
    const bool hasButton = Data && Data->ButtonAction && !(isGift && Data->IsViewed);
    ButtonsBlock->SetActive(hasButton);
    MessageViewport->SetSize(hasButton ? WithButtonViewportSize : FullViewportSize);
    if (!hasButton) return;
    const Engine::Ref<ButtonWrapper> button = isGift ? GetButton : GoButton;
    button->Owner().SetActive(true);
    button->RemoveAllAndAddListener({this, &InboxMessageView::OnButton}, true);
}

void InboxMessageView::OnButton() {
    // The action is copied before the window hides, because `DeInit` sets `Data` to null and the
    // letter could no longer be reached through it.
    const std::function<void()> action = Data->ButtonAction;
    if (_owner) _owner->Controller()->Hide();
    action();
}

}  // namespace Zadodir
