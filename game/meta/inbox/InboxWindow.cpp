/*
 * Builds the inbox from the manager's letters and keeps the list and the pane on the same letter.
 * `Setup` copies the letters into shared objects and selects one before the list asks `ShowLetter`
 * for its rows. A click on a row comes back to `SelectMessage`, which fills the pane and redraws
 * the rows.
 */
#include "game/meta/inbox/InboxWindow.h"

#include "engine/ui/ListView.h"
#include "game/core/state/GameState.h"
#include "game/ui/lists/ScrollAreaMask.h"

namespace Zadodir {

using Engine::Ref;

void InboxWindow::Describe(Engine::Fields<InboxWindow>& f) {
    PARTS(f, MessageView, NoMessagesObject, Letters, PreviewsMask);
}

void InboxWindow::Setup(bool focusOnImportant) {
    const Ref<InboxManager> inbox = InboxManager::Instance();
    if (!inbox) return;
    _letters.clear();
    // Each letter is put at the front, which reverses the order: archived A1, A2 and unread U1, U2
    // end up as U2, U1, A2, A1.
    for (const auto& letters : {inbox->GetArchivedMessages(), inbox->GetUnreadMessages()})
        for (const InboxMessageData& letter : letters)
            _letters.insert(_letters.begin(), std::make_shared<InboxMessageData>(letter));
    _selected = nullptr;
    NoMessagesObject->SetActive(false);
    MessageView->Setup(nullptr, this);

    const auto first = std::ranges::find_if(
        _letters, [&](const Data& letter) { return !focusOnImportant || letter->MessageInfo->ForceShow; });
    // Opening the window thus already marks this letter as viewed, unless it holds a gift. If no
    // letter matches, the pane stays in its unselected state.
    if (first != _letters.end()) SelectMessage(*first);
    Letters->Show(static_cast<int>(_letters.size()), this, &InboxWindow::ShowLetter);
    PreviewsMask->Init();
    Letters->ScrollTo(static_cast<int>(first - _letters.begin()));
}

void InboxWindow::ShowLetter(InboxMessageItem& row, int index) {
    const Data& letter = _letters[static_cast<size_t>(index)];
    row.Owner().SetName(letter->Id());
    const auto select = [self = Ref<InboxWindow>(this)](const Data& data) { self->SelectMessage(data); };
    row.Setup(letter, letter == _selected, select);
}

// A letter with a gift only counts as read when the gift was taken.
void InboxWindow::SelectMessage(const Data& data) {
    MessageView->Setup(data, this);
    const Ref<InboxManager> inbox = InboxManager::Instance();
    if (inbox && data->MessageInfo->ActionType() != MessageActionType::Reward) {
        inbox->SetMessageAsViewed(data->Id());
        data->IsViewed = true;
    }
    // Rows are compared with `_selected` by pointer, so it must be set before the loop. `IsViewed`
    // has changed by then too, so the same pass updates the signs.
    _selected = data;
    for (const Ref<InboxMessageItem>& row : Letters->Rows<InboxMessageItem>())
        row->SetupSelected(row->Data == _selected);
}

void InboxWindow::DeInit() {
    MessageView->DeInit();
}

}  // namespace Zadodir
