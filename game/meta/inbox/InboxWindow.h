// The inbox: the list of letters with the new ones at the top, and the selected letter.
#pragma once

#include "game/meta/inbox/InboxMessageItem.h"
#include "game/meta/inbox/InboxMessageView.h"
#include "game/ui/windows/WindowController.h"

namespace Engine {
class ListView;
}

namespace Zadodir {

class InboxWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::ListView> Letters;
    Engine::Ref<InboxMessageView> MessageView;
    Engine::Ref<Engine::Object> NoMessagesObject;
    Engine::Ref<ScrollAreaMask> PreviewsMask;

    void Init() override { Setup(false); }
    // Selects the first letter, or with `focusOnImportant` the first one with `ForceShow`.
    void Setup(bool focusOnImportant);
    void DeInit() override;

    static void Describe(Engine::Fields<InboxWindow>& f);

private:
    using Data = std::shared_ptr<InboxMessageData>;

    void ShowLetter(InboxMessageItem& row, int index);
    void SelectMessage(const Data& data);

    std::vector<Data> _letters;  // the new letters, then those that were read
    Data _selected;
};

}  // namespace Zadodir
