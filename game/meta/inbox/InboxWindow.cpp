#include "game/meta/inbox/InboxWindow.h"

#include "engine/ui/ScrollView.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/state/GameState.h"
#include "game/ui/lists/ScrollAreaMask.h"

namespace Zadodir {

using Engine::Ref;

void InboxWindow::Describe(Engine::Fields<InboxWindow>& f) {
    f.Value("ItemFab", &InboxWindow::ItemFab).Required();
    f.Value("MessageView", &InboxWindow::MessageView).Required();
    f.Value("NoMessagesObject", &InboxWindow::NoMessagesObject).Required();
    f.Value("MessagePreviewsParent", &InboxWindow::MessagePreviewsParent).Required();
    f.Value("PreviewsMask", &InboxWindow::PreviewsMask).Required();
}

void InboxWindow::Setup(bool focusOnImportant) {
    DestroyPreviews();
    const Ref<InboxManager> inbox = GameState::TryGetManager<InboxManager>();
    if (!inbox) return;
    for (const InboxMessageData& letter : inbox->GetArchivedMessages()) AddPreview(letter);
    for (const InboxMessageData& letter : inbox->GetUnreadMessages()) AddPreview(letter);
    NoMessagesObject->SetActive(false);
    MessageView->Setup(nullptr, this);

    const auto isFirst = [&](const Ref<InboxMessageItem>& preview) {
        return !focusOnImportant || preview->Data->MessageInfo->ForceShow;
    };
    const auto first = std::find_if(_messagePreviews.rbegin(), _messagePreviews.rend(), isFirst);
    PreviewsMask->Init();
    if (first == _messagePreviews.rend()) return;
    SelectMessage((*first)->Data);
    PreviewsMask->ScrollArea->ScrollTo((*first)->Owner().LocalRect(), (*first)->Owner());
}

void InboxWindow::AddPreview(const InboxMessageData& letter) {
    InboxMessageItem& preview = CreateInstance(*ItemFab, MessagePreviewsParent);
    preview.Owner().SetActive(true);
    preview.Owner().SetName(letter.Id());
    preview.Owner().SetSiblingIndex(0);
    const auto select = [self = Ref<InboxWindow>(this)](const Data& data) { self->SelectMessage(data); };
    preview.Setup(std::make_shared<InboxMessageData>(letter), false, select);
    _messagePreviews.push_back(&preview);
}

// A gift is only read when it is taken.
void InboxWindow::SelectMessage(const Data& data) {
    MessageView->Setup(data, this);
    const Ref<InboxManager> inbox = GameState::TryGetManager<InboxManager>();
    if (inbox && data->MessageInfo->ActionType() != MessageActionType::Reward) {
        inbox->SetMessageAsViewed(data->Id());
        data->IsViewed = true;
    }
    for (const Ref<InboxMessageItem>& preview : _messagePreviews)
        preview->SetupSelected(preview->Data->Id() == data->Id());
}

void InboxWindow::DeInit() {
    MessageView->DeInit();
    DestroyPreviews();
}

void InboxWindow::DestroyPreviews() {
    for (const Ref<InboxMessageItem>& preview : std::exchange(_messagePreviews, {}))
        if (preview) preview->Owner().Destroy();
}

}  // namespace Zadodir
