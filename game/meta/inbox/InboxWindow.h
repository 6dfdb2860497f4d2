// The player's letters: all of them on the left, new ones above, and the chosen one beside them.
#pragma once

#include "game/meta/inbox/InboxMessageItem.h"
#include "game/meta/inbox/InboxMessageView.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

class InboxWindow final : public BaseWindow {
public:
    Engine::Ref<InboxMessageItem> ItemFab;  // is copied for each letter
    Engine::Ref<InboxMessageView> MessageView;
    Engine::Ref<Engine::Object> NoMessagesObject;
    Engine::Ref<Engine::Object> MessagePreviewsParent;
    Engine::Ref<ScrollAreaMask> PreviewsMask;

    void Init() override { Setup(false); }
    void Setup(bool focusOnImportant);  // begins with an important letter, or with the first
    void DeInit() override;

    static void Describe(Engine::Fields<InboxWindow>& f);

private:
    using Data = std::shared_ptr<InboxMessageData>;

    void AddPreview(const InboxMessageData& letter);
    void SelectMessage(const Data& data);
    void DestroyPreviews();

    std::vector<Engine::Ref<InboxMessageItem>> _messagePreviews;  // the last one is on top
};

}  // namespace Zadodir
