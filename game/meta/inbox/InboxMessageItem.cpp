/*
 * Fills one row of the letter list and redraws it when the selection moves. `Setup` stores the
 * shared letter first, because the icon, the signs and the background are all chosen from `Data`.
 * `SetupSelected` can then be called alone, as the window does after each selection, and it also
 * picks up a changed `IsViewed`. A click only hands the letter to the callback; the row waits for
 * its owner to mark it as selected.
 */
#include "game/meta/inbox/InboxMessageItem.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "game/core/basics/ObjectTools.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/GrayscaleSoftMask.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void MessageIconSet::Describe(Engine::Fields<MessageIconSet>& f) {
    f.Value("type", &MessageIconSet::MessageType);
    f.Value("sprite", &MessageIconSet::Sprite).Required();
}

void InboxMessageItem::Describe(Engine::Fields<InboxMessageItem>& f) {
    using Item = InboxMessageItem;
    PARTS(f, Button, BackImage, Avatar, AvatarIcon, TimerIcon, AttentionIcon, SenderNameText,
          MessagePreviewText);
    f.Value("sender_min_width", &Item::SenderNameTextMinWidth);
    f.Value("sender_avg_width", &Item::SenderNameTextAvgWidth);
    f.Value("sender_max_width", &Item::SenderNameTextMaxWidth);
    f.Value("unread_back", &Item::UnreadMessageBack).Required();
    f.Value("read_back", &Item::ReadMessageBack).Required();
    f.Value("selected_back", &Item::SelectedMessageBack).Required();
    f.List("kinds", &Item::MessageIcons);
}

void InboxMessageItem::Setup(const std::shared_ptr<InboxMessageData>& data, bool selected,
                             const OnSelect& onSelect) {
    Data = data;
    _onSelect = onSelect;
    // Only the first line of the name fits the row: "Ann\nCaptain" is shown as "Ann".
    SenderNameText->SetupText(Engine::Split(data->SenderName, '\n').front());
    // Line breaks become spaces to keep the preview flowing: the title "Hi" with the body "A\nB"
    // gives "Hi A B".
    MessagePreviewText->SetupText(Engine::Replace(data->TitleText + " " + data->BodyText, "\n", " "));
    Avatar->Setup(data->AvatarId);
    SetupKindIcon();
    SetupSelected(selected);
    // A row may be set up again for another letter, and a listener left from before would make one
    // click count twice.
    Button->RemoveAllAndAddListener({this, &InboxMessageItem::OnClick});
}

// Shows whether the letter is new, or else whether its time is limited, and gives the sender's name the
// remaining width.
void InboxMessageItem::SetupSigns() {
    // The clock waits until the letter was viewed, so the two signs are never shown together.
    const bool hasTimer = Data->IsViewed && Data->IsLimitedTimeMessage();
    AttentionIcon->SetActive(!Data->IsViewed);
    TimerIcon->SetActive(hasTimer);
    Engine::Object& sender = SenderNameText->Owner();
    // With the default widths, a new letter gets 347 even if its time is limited, a viewed one
    // gets 317 with a clock and 376 without.
    sender.SetSize({!Data->IsViewed ? SenderNameTextAvgWidth
                    : hasTimer      ? SenderNameTextMinWidth
                                    : SenderNameTextMaxWidth,
                    sender.Size().Y});
}

void InboxMessageItem::SetupKindIcon() {
    const MessageType kind = Data->MessageInfo->MessageType;
    const auto icon = std::ranges::find(MessageIcons, kind, &MessageIconSet::MessageType);
    // `None` never gets an icon, even if the list has an entry for it. The icon is hidden in that
    // case, so that a reused row doesn't keep the one of its former letter.
    const bool hasIcon = kind != MessageType::None && icon != MessageIcons.end();
    SetActive(AvatarIcon, hasIcon);
    if (hasIcon) AvatarIcon->SetSprite(icon->Sprite);
}

void InboxMessageItem::SetupSelected(bool selected) {
    SetupSigns();
    GreyOut(*Avatar->Avatar->Image, selected ? 0 : NotSelectedGreyness);
    // Selection wins over the read state: a selected gift that wasn't taken has the selected
    // background, though its attention mark stays.
    BackImage->SetSprite(selected         ? SelectedMessageBack
                         : Data->IsViewed ? ReadMessageBack
                                          : UnreadMessageBack);
}

void InboxMessageItem::OnClick() {
    if (_onSelect) _onSelect(Data);
}

}  // namespace Zadodir
