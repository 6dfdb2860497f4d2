/*
 * Hides the room's inbox button when it is initialised, and on request shows or hides its mark for
 * unread letters, which stays off while there is no `InboxManager`.
 */
#include "game/meta/inbox/InboxUI.h"

#include "engine/object/Object.h"
#include "game/core/state/GameState.h"
#include "game/meta/inbox/InboxManager.h"

namespace Zadodir {

void InboxUI::Describe(Engine::Fields<InboxUI>& f) {
    f.Base<BaseUI>();
    f.Value("Attention", &InboxUI::PipImage).Required();
}

void InboxUI::Init() {
    BaseLayoutElementUI::Init();
    Owner().SetActive(false);
}

void InboxUI::UpdatePipState() {
    const Engine::Ref<InboxManager> inbox = InboxManager::Instance();
    PipImage->SetActive(inbox && inbox->HasUnreadMessages());
}

}  // namespace Zadodir
