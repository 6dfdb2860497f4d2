/*
 * Runs a page where the player looks through avatars or frames, and wears or buys one. `Init`
 * fills the grid with the visible items and selects the worn one. A click on a cell leads to
 * `RefreshItemsSelection`, which updates the details and the selection but doesn't change what the
 * player wears. Only the button does that, for the item in `_currentItemId`, and `RefreshViews`
 * then updates the grid and the details. `Init` has to run before the other steps that use the
 * selected item.
 */
#include "game/meta/vanity/windows/VanityItemsSubWindow.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Log;

static std::string Translated(std::string_view id) {
    return LocaleController::Translate("Windows.VanityItemsWindow." + std::string(id));
}

// ---- A cell ------------------------------------------------------------------------------------------

void VanitySelectableItem::Describe(Engine::Fields<VanitySelectableItem>& f) {
    f.Base<BaseVanityWindowSelectableItem>();
    PARTS(f, View);
    f.Value("FbIcon", &VanitySelectableItem::FbIcon);
}

// The base stores the item before it applies the state, because `IsPremium` and `SetItemAsViewed`,
// which it calls on the way, read `Item()`.
void VanitySelectableItem::Setup(const VanityItemId& item, const SelectableItemState& state,
                                 const Action& onClick) {
    SelectableItemOf::Setup(item, state, onClick);
    View->Setup(item);
    if (FbIcon) FbIcon->SetActive(item.Type == VanityItemAppearanceType::FbPhoto);
}
void VanitySelectableItem::SetSelected(bool selected) {
    SelectableItemOf::SetSelected(selected);
    // Needs both: an item that is selected but not worn gets the circle without this icon, and the
    // worn item loses the icon when another one is selected.
    SelectedIcon->SetActive(selected && State().Picked);
}

bool VanitySelectableItem::IsPremium() const {
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    // Without the manager or the unlock info the item doesn't count as premium, and the cell falls
    // back to the ordinary lock.
    const CustomizationManager::Item info = looks ? looks->GetItemUnlockInfo(Item()) : nullptr;
    return info && info->UnlockConditionType == UnlockCondition::Premium;
}
void VanitySelectableItem::SetItemAsViewed() {
    GameState::Instance().Get<VanityItemsController>().SetItemAsViewed(Item());
}
Engine::Image& VanitySelectableItem::Picture() const {
    return *View->Image;
}

void AvatarFrameSelectableItem::Describe(Engine::Fields<AvatarFrameSelectableItem>& f) {
    f.Base<VanitySelectableItem>();
    f.Value("empty_back", &AvatarFrameSelectableItem::EmptyFrameBack);
}
void AvatarFrameSelectableItem::Setup(const VanityItemId& item, const SelectableItemState& state,
                                      const Action& onClick) {
    VanitySelectableItem::Setup(item, state, onClick);
    // Null brings back the usual background, which matters when the cell showed the default frame
    // before.
    SetupBack(item.Name == VanityItemId::DefaultFrame.Name ? EmptyFrameBack : nullptr);
}

// ---- The grid ----------------------------------------------------------------------------------------

SelectableItemState VanityItemsScrollView::StateOf(const VanityItemId& item,
                                                   const VanityItemId& current) const {
    // If the player wears A and selects B, which is unlocked but not yet viewed, A gets `Picked`
    // and B gets `Selected` and `IsNew`. A locked item is never new.
    const VanityItemsController& looks = GameState::Instance().Get<VanityItemsController>();
    const bool isUnlocked = looks.IsItemUnlocked(item);
    return {.Picked = looks.GetCurrentItem(item.ItemType) == item,
            .IsNew = isUnlocked && !looks.IsItemViewed(item),
            .Selected = item == current,
            .Locked = !isUnlocked};
}
int32_t VanityItemsScrollView::UnlockIndexOf(const VanityItemId& item) const {
    return GameState::Instance().Get<VanityItemsController>().GetUnlockIndex(item);
}

// ---- Details of the selected item --------------------------------------------------------------------

void VanityItemInfoView::Describe(Engine::Fields<VanityItemInfoView>& f) {
    PARTS(f, ApplyButton, ButtonText, ItemName, ItemDescription, PlayerAppearance, Timer);
}

void VanityItemInfoView::Setup(const Engine::Callback<>& applyButtonAction) {
    // Replaces the earlier listener, so repeated setup doesn't make one click act several times.
    ApplyButton->RemoveAllAndAddListener(applyButtonAction);
}

void VanityItemInfoView::SetupSelectedItemInfo(const VanityItemId& item) {
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    const CustomizationManager::Item info = looks ? looks->GetItemUnlockInfo(item) : nullptr;
    // Leaves the details of the previous item in place if nothing is known about this one.
    if (!info) return;
    const bool isUnlocked = looks->IsItemUnlocked(item);
    SetupItemDescription(*info, isUnlocked);
    SetupItemRemainingTime(item, isUnlocked);
    SetupButtonAppearance(*info, looks->GetCurrentPlayerItem(item.ItemType) == item, isUnlocked);
    if (item.ItemType == VanityItemType::Frame)
        PlayerAppearance->Setup(looks->PlayerAvatar(), item);
    else
        PlayerAppearance->Setup(item, looks->PlayerFrame());
}

// Only the episode text depends on `unlocked`, and it also names the episode from
// `ConditionValue`. The other texts depend on `root`: for a premium frame, "AvatarFrames." gives
// the key "Windows.VanityItemsWindow.AvatarFrames.PremiumCategory". Conditions without a case give
// an empty text.
static std::string DescribeCondition(const VanityUnlockItem& info, bool unlocked, const std::string& root) {
    switch (info.UnlockConditionType) {
        case UnlockCondition::Common:
            return Translated(root + "CommonCategory");
        case UnlockCondition::EpisodeCompletion:
            return LocaleController::TranslateFormat(
                unlocked ? "Windows.VanityItemsWindow.EpisodeUnlocked"
                         : "Windows.VanityItemsWindow.EpisodeUnlockCondition",
                EpisodesManager::GetLocaleCardTextNode(info.ConditionValue, "EpisodeName"));
        case UnlockCondition::Event:
            return Translated(root + "EventCategory");
        case UnlockCondition::Premium:
            return Translated(root + "PremiumCategory");
        case UnlockCondition::Unique:
            return Translated(root + "UniqueCategory");
        default:
            return "";
    }
}

void VanityItemInfoView::SetupItemDescription(const VanityUnlockItem& info, bool unlocked) {
    const VanityItemId item = info.VanityItemId();
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    // Both texts are cleared, as otherwise those of the item selected before would remain.
    if (info.ViewType == VanityItemAppearanceType::FbPhoto || !item.IsValid() || !looks) {
        ItemName->SetupText("");
        ItemDescription->SetupText("");
        return;
    }
    const std::string root = info.Type == VanityItemType::Frame ? "AvatarFrames." : "Avatars.";
    ItemName->SetupText(Translated(root + "Names." + info.Name));
    // A description from the manager takes precedence; the text for the unlock condition is used
    // only when that one is empty.
    const std::string fromEvent =
        unlocked ? looks->GetUnlockedItemDescription(item) : looks->GetLockedItemDescription(item);
    ItemDescription->SetupText(fromEvent.empty() ? DescribeCondition(info, unlocked, root) : fromEvent);
}

void VanityItemInfoView::SetupItemRemainingTime(const VanityItemId& item, bool unlocked) {
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    // Zero stands for "no time to show" here: locked items get it without asking the manager, and
    // the timer is then hidden.
    const Tarvik::TimeDelta left =
        unlocked && looks ? looks->GetItemRemainingTime(item) : Tarvik::TimeDelta::Zero;
    Zadodir::SetActive(Timer, !left.IsZero());
    if (!left.IsZero()) Timer->Setup(left, 2, TimePrecision::Minutes, 1);
}

void VanityItemInfoView::SetupButtonAppearance(const VanityUnlockItem& info, bool isPicked, bool unlocked) {
    // An unlocked premium item can't be bought again, so it is treated like any other unlocked
    // item and gets "PickButton". A locked item that isn't premium gets "LockedButton" and can't
    // be pressed.
    const bool canBuy = info.UnlockConditionType == UnlockCondition::Premium && !unlocked;
    ApplyButton->Button()->SetInteractable(isPicked || canBuy || unlocked);
    // Checked before the price, so the worn item shows "PickedButton" whatever its unlock
    // condition is.
    if (isPicked) return ButtonText->SetupText(Translated("PickedButton"));
    if (!canBuy) return ButtonText->SetupText(Translated(unlocked ? "PickButton" : "LockedButton"));
    if (info.Currency != CurrencyType::Hard && info.Currency != CurrencyType::Soft)
        return Log::TraceErrorFormat(
            GameLogTag::Window,
            "VanityItemInfoView.SetupButtonAppearance(): CurrencyType \"{0}\" not supported", info.Currency);
    ButtonText->SetupText(TextFormatHelper::Price(info.Currency, info.Price));
}

// ---- The tab -----------------------------------------------------------------------------------------

void VanityItemsSubWindow::Describe(Engine::Fields<VanityItemsSubWindow>& f) {
    f.Base<BaseVanityItemsSubWindow>();
    f.Value("type", &VanityItemsSubWindow::Type);
    f.Value("view", &VanityItemsSubWindow::ScrollView).Required();
    PARTS(f, InfoView);
}

void VanityItemsSubWindow::Init() {
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    if (!looks) return;
    InfoView->Setup({this, &VanityItemsSubWindow::OnPickButtonClick});
    const bool isFrames = Type == VanityItemType::Frame;
    std::vector<VanityItemId> items;
    for (const auto& info : isFrames ? looks->GetVisibleFramesInfo() : looks->GetVisibleAvatarsInfo())
        items.push_back(info->VanityItemId());
    const VanityItemId worn = looks->GetCurrentPlayerItem(Type);
    // The grid has to be filled before the selection is refreshed, because that goes through its
    // cells. Clicks use the same method as the first selection, so both update the page in the
    // same way.
    ScrollView->Setup(items, worn, {this, &VanityItemsSubWindow::RefreshItemsSelection});
    RefreshItemsSelection(worn);
}

void VanityItemsSubWindow::RefreshItemsSelection(const VanityItemId& id) {
    _currentItemId = id;
    InfoView->SetupSelectedItemInfo(id);
    ScrollView->RefreshItemsSelection(id);
    // Comes last, when `_currentItemId` and both views already agree and the selected cell has
    // reported a new item as viewed.
    OnItemsRefreshed.Fire();
}

void VanityItemsSubWindow::Show() {
    ScrollView->Show();
    InfoView->Show();
    // The page listens for purchases only while it is shown; `Hide` ends the subscription.
    if (const Ref<CustomizationManager> looks = CustomizationManager::Instance())
        _subscriptions.When(looks->OnVanityItemPurchased, this, &VanityItemsSubWindow::OnVanityItemPurchased);
}
void VanityItemsSubWindow::Hide() {
    ScrollView->Hide();
    InfoView->Hide();
    _subscriptions.End();
}
void VanityItemsSubWindow::DeInit() {
    // Ends the subscription even if the page is still shown when it is closed down.
    Hide();
}

bool VanityItemsSubWindow::ShouldShowFilterTab() const {
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    // The tab appears once the player has at least one item of this type; without the manager it
    // stays hidden.
    return looks && looks->GetUnlockedVanityItemsCount(Type) > 0;
}
bool VanityItemsSubWindow::ShouldShowAttention() const {
    return GameState::Instance().Get<VanityItemsController>().HasNewItemsOfType(Type);
}

void VanityItemsSubWindow::OnPickButtonClick() {
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    // The button can be pressed for the worn item, too, but there is nothing to change then.
    if (!looks || _currentItemId == looks->GetCurrentPlayerItem(Type)) return;
    if (looks->IsItemUnlocked(_currentItemId))
        looks->SetNewPlayerItem(_currentItemId);
    else
        looks->TryBuyItem(_currentItemId);  // does nothing if the item isn't for sale
    // Runs after either branch, whether or not an item was bought.
    RefreshViews();
}

void VanityItemsSubWindow::OnVanityItemPurchased(VanityItemType type) {
    // The event covers both types, so a purchased frame doesn't refresh the page of the avatars.
    if (type == Type) RefreshViews();
}

// Refreshes all items, because the one that was worn before changes, too.
void VanityItemsSubWindow::RefreshViews() {
    // Passes the selected item, not the worn one, so the player's selection survives the refresh.
    ScrollView->RefreshItems(_currentItemId);
    InfoView->SetupSelectedItemInfo(_currentItemId);
    OnItemsRefreshed.Fire();
}

}  // namespace Zadodir
