#include "game/meta/upgrades/windows/UpgradeItem.h"

#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/state/GameState.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/meta/upgrades/windows/UpgradeViews.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

void UpgradeItem::Describe(Engine::Fields<UpgradeItem>& f) {
    PARTS(f, Title, BackImage, AttentionImage, SpeedUpImage, NewItemIcon, LockView, Button, LevelIndicator);
    f.Value("UpgradeImage", &UpgradeItem::UpgradeImage);
    f.Value("default_back", &UpgradeItem::DefaultBack);
    f.Value("selected_back", &UpgradeItem::SelectedBack);
    f.Value("default_attention", &UpgradeItem::DefaultAttention);
    f.Value("selected_attention", &UpgradeItem::SelectedAttention);
    f.List("group_icons", &UpgradeItem::UpgradeGroupIcons);
}

void UpgradeItem::Init(const UpgradeManager::Info& info) {
    Info = info;
    UpdateItem();
    Button->RemoveAllAndAddListener({this, &UpgradeItem::OnClick});
    // The lock covers the item, so taps reach the lock's button.
    if (LockView->LockTapButton != Button)
        LockView->LockTapButton->AddListener({this, &UpgradeItem::OnClick});
}

void UpgradeItem::UpdateItem() {
    auto upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    NewItemIcon->SetActive(!upgrades->IsShown(UpgradeMark::UpgradeInWindow, Info->Name));
    const bool isOpen = upgrades->IsUpgradeOpened(Info);
    SetActive(Title, isOpen);
    if (isOpen) Title->SetupText(upgrades->GetLocaleUpgradeName(Info->Name));
    LockView->Init(Info);
    LevelIndicator->Setup(Info);
    SetActive(SpeedUpImage, upgrades->IsDelivering(Info->Name));
    for (const Ref<UpgradeGroupIcon>& icon : UpgradeGroupIcons) icon->Init(Info);
    UpdateImage();
}

void UpgradeItem::Select(bool force) {
    auto upgrades = UpgradeManager::Instance();
    if (!upgrades || !upgrades->IsUpgradeOpened(Info))
        return EventManager::Fire(UpgradeItem_TapLockItem{this, Info});
    ShowSelected(true);
    EventManager::Fire(UpgradeItem_Selected{this, Info, force});
}

void UpgradeItem::UpdateImage() {
    if (UpgradeImage)
        UpgradeImage->Image()->ShowWhenLoaded(UpgradeManager::Instance()->GetPreviewAsync(Info->Name));
}

void UpgradeItem::ShowSelected(bool selected) {
    BackImage->SetupSprite(selected ? SelectedBack : DefaultBack);
    for (const Ref<ImageWrapper>& image : {AttentionImage, SpeedUpImage})
        image->SetupSprite(selected ? SelectedAttention : DefaultAttention);
    LevelIndicator->SetupSelect(selected);
}

}  // namespace Zadodir
