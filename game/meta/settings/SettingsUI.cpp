#include "game/meta/settings/SettingsUI.h"

#include "framework/events/EventManager.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/rewards/windows/BaseRewardWindow.h"
#include "game/meta/settings/SettingsWindow.h"
#include "game/meta/vanity/windows/VanityItemsWindow.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

void SettingsUI::Describe(Engine::Fields<SettingsUI>& f) {
    f.Base<FlyingRewardTarget>();
    f.Value("Attention", &SettingsUI::NewItemsPip);
}

void SettingsUI::Created() {
    FlyingRewardTarget::Created();
    Tarvik::EventManager::Subscribe<Window_Hide>(this, &SettingsUI::OnWindowHide);
}

void SettingsUI::Init() {
    FlyingRewardTarget::Init();
    Get<ButtonWrapper>()->RemoveAllAndAddListener([] { CommonWindowsHelper::TryShowSettingsWindow(); });
    UpdatePip();
}

void SettingsUI::OnWindowHide(const Window_Hide& e) {
    const Engine::Ref<BaseWindow> window = e.WindowController ? e.WindowController->Window() : nullptr;
    if (window.As<VanityItemsWindow>() || window.As<BaseRewardWindow>()) UpdatePip();
}

void SettingsUI::UpdatePip() {
    if (NewItemsPip) NewItemsPip->SetActive(SettingsWindow::HasNewItems());
}

}  // namespace Zadodir
