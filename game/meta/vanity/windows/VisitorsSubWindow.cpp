#include "game/meta/vanity/windows/VisitorsSubWindow.h"

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "framework/utils/Collections.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/meta/vanity/windows/VisitorAnimationsPreview.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Contains;

static VisitorsController& Roster() {
    return CommonVisitorsManager::Roster();
}
static std::string Translated(std::string_view id) {
    return LocaleController::Translate("Windows.VanityItemsWindow." + std::string(id));
}

// ---- A cell ------------------------------------------------------------------------------------------

void VisitorItemView::Describe(Engine::Fields<VisitorItemView>& f) {
    PARTS(f, Image);
    f.Value("default_sprite", &VisitorItemView::DefaultSprite);
}

void VisitorItemView::Setup(const std::string& name) {
    if (const auto visitors = CommonVisitorsManager::Instance())
        Image->ShowWhenLoaded(visitors->GetVisitorIcon(name), DefaultSprite);
}

void VisitorSelectableItem::Describe(Engine::Fields<VisitorSelectableItem>& f) {
    f.Base<BaseVanityWindowSelectableItem>();
    PARTS(f, View, EmptyIcon, PickButton);
    f.Value("premium_back", &VisitorSelectableItem::PremiumBackSprite);
}

void VisitorSelectableItem::Setup(const std::string& name, const SelectableItemState& state,
                                  const Action& onClick) {
    SelectableItemOf::Setup(name, state, onClick);
    View->Setup(name);
    SelectedIcon->SetActive(state.Picked);
    PickButton->RemoveAllAndAddListener({this, &VisitorSelectableItem::OnPick});
    UpdateEmptyIcon();
    SetupBack(IsPremium() ? PremiumBackSprite : nullptr);
}

void VisitorSelectableItem::UpdateEmptyIcon() {
    const auto isShown = [](const Ref<Engine::Object>& icon) { return icon && icon->IsActiveSelf(); };
    const bool hasRoom = !Roster().HasMaxVisitors();
    EmptyIcon->SetActive(hasRoom && !State().Picked && !isShown(NewIcon) && !isShown(LockIcon) &&
                         !isShown(PremiumIcon));
    // A button that can't be used lets taps through to the cell behind it.
    const bool canPick = !State().Locked && (State().Picked || hasRoom);
    PickButton->Button()->SetInteractable(canPick);
    PickButton->Get<Engine::Graphic>()->SetTakesTouches(canPick);
}

void VisitorSelectableItem::SetSelected(bool selected) {
    SelectableItemOf::SetSelected(selected);
    UpdateEmptyIcon();
}
void VisitorSelectableItem::SetupLockState(bool locked) {
    SelectableItemOf::SetupLockState(locked);
    UpdateEmptyIcon();
}
void VisitorSelectableItem::OnClick() {
    SelectableItemOf::OnClick();
    UpdateEmptyIcon();
}
void VisitorSelectableItem::OnPick() {
    if (_pickButtonAction) _pickButtonAction(Item());
}

bool VisitorSelectableItem::IsPremium() const {
    const auto info = Roster().GetVisitorInfo(Item());
    return info && info->IsPremium();
}
void VisitorSelectableItem::SetItemAsViewed() {
    Roster().SetVisitorAsViewed(Item());
}
Engine::Image& VisitorSelectableItem::Picture() const {
    return *View->Image;
}

// ---- The grid ----------------------------------------------------------------------------------------

SelectableItemState VisitorsScrollView::StateOf(const std::string& name, const std::string& current) const {
    const bool isUnlocked = Roster().IsVisitorUnlocked(name);
    return {.Picked = Roster().IsVisitorSelected(name),
            .IsNew = isUnlocked && !Roster().IsVisitorViewed(name),
            .Selected = name == current,
            .Locked = !isUnlocked};
}
int32_t VisitorsScrollView::UnlockIndexOf(const std::string& name) const {
    return Roster().GetVisitorUnlockIndex(name);
}
void VisitorsScrollView::SetupItem(VisitorSelectableItem& cell, const std::string& name,
                                   const std::string& current) {
    cell.SetupPickButtonAction(OnPickButtonClick);
    SelectableItemsView::SetupItem(cell, name, current);
}

// ---- Details of the selected item --------------------------------------------------------------------

void VisitorInfoView::Describe(Engine::Fields<VisitorInfoView>& f) {
    PARTS(f, AnimationsPreview, ApplyButton, ButtonText, VisitorCategory, SelectionCounter);
    f.Value("unlocked_button", &VisitorInfoView::UnlockedButtonSprite);
    f.Value("selected_button", &VisitorInfoView::SelectedButtonSprite);
    f.Value("full_color", &VisitorInfoView::FullVisitorsCounterColor);
}

void VisitorInfoView::Setup(const Engine::Callback<>& applyButtonAction) {
    if (!_defaultCounterColor) _defaultCounterColor = SelectionCounter->Text()->GetColor();
    AnimationsPreview->Setup();
    ApplyButton->RemoveAllAndAddListener(applyButtonAction);
}

void VisitorInfoView::SetupSelectedVisitorInfo(const std::string& name) {
    _currentVisitorName = name;
    Refresh();
    if (!Roster().GetVisitorInfo(name)) return;
    const Ref<VisitorInfoView> self = this;
    AnimationsPreview->SetupSelectedVisitorAnimation(
        [self, name] { return self ? self->_currentVisitorName : name; });
}

static std::string CategoryOf(VisitorType type) {
    switch (type) {
        case VisitorType::Premium:
        case VisitorType::PremiumExternal:
            return Translated("Visitors.PremiumCategory");
        case VisitorType::Default:
            return Translated("Visitors.CommonCategory");
        case VisitorType::Special:
            return Translated("Visitors.SpecialCategory");
        default:
            return "";
    }
}

void VisitorInfoView::Refresh() {
    const auto info = Roster().GetVisitorInfo(_currentVisitorName);
    VisitorCategory->SetupText(info ? CategoryOf(info->Type) : "");
    if (info) SetupButtonAppearance(*info);
    RefreshSelectionCounter();
}

void VisitorInfoView::SetupButtonAppearance(const VisitorInfo& info) {
    const bool isPicked = Roster().IsVisitorSelected(info.Name);
    const bool isUnlocked = Roster().IsVisitorUnlocked(info.Name);
    ApplyButton->Get<Engine::Image>()->SetSprite(isPicked ? SelectedButtonSprite : UnlockedButtonSprite);
    if (!isUnlocked && info.CanBuy())
        ButtonText->SetupText(TextFormatHelper::Price(CurrencyType::Hard, info.Price));
    else
        ButtonText->SetupText(Translated(isPicked     ? "UnpickButton"
                                         : isUnlocked ? "PickButton"
                                                      : "LockedButton"));
}

void VisitorInfoView::RefreshSelectionCounter() {
    const bool isFull = Roster().HasMaxVisitors();
    SelectionCounter->SetupText(LocaleController::TranslateFormat(
        "Windows.VanityItemsWindow.Visitors.SelectedCounter", Roster().GetSelectedVisitorsAmount(),
        Roster().GetMaxVisitorsAmount()));
    SelectionCounter->SetupColor(isFull ? FullVisitorsCounterColor : *_defaultCounterColor);

    const auto info = Roster().GetVisitorInfo(_currentVisitorName);
    const bool canBeUsed = Roster().IsVisitorUnlocked(_currentVisitorName)
                               ? !isFull || Roster().IsVisitorSelected(_currentVisitorName)
                               : info && info->CanBuy();
    ApplyButton->Button()->SetInteractable(canBeUsed);
}

// ---- The tab -----------------------------------------------------------------------------------------

void VisitorsSubWindow::Describe(Engine::Fields<VisitorsSubWindow>& f) {
    f.Base<BaseVanityItemsSubWindow>();
    f.Value("view", &VisitorsSubWindow::ScrollView).Required();
    PARTS(f, InfoView);
}

void VisitorsSubWindow::Init() {
    const Ref<CommonVisitorsManager> visitors = CommonVisitorsManager::Instance();
    if (!visitors) return;
    const auto names = visitors->GetWindowVisitorNames(true);
    std::string first = Roster().GetFirstUnlockedVisitor();
    if (!Contains(names, first)) first = names.empty() ? "" : names.front();
    InfoView->Setup({this, &VisitorsSubWindow::OnInfoPickButtonClick});
    ScrollView->OnPickButtonClick = {this, &VisitorsSubWindow::OnItemPickButtonClick};
    ScrollView->Setup(names, first, {this, &VisitorsSubWindow::RefreshVisitorsSelection});
    RefreshVisitorsSelection(first);
}

void VisitorsSubWindow::RefreshVisitorsSelection(const std::string& name) {
    _currentVisitorName = name;
    InfoView->SetupSelectedVisitorInfo(name);
    ScrollView->RefreshItemsSelection(name);
    OnItemsRefreshed.Fire();
}

void VisitorsSubWindow::Show() {
    ScrollView->Show();
    InfoView->Show();
    if (const Ref<CommonVisitorsManager> visitors = CommonVisitorsManager::Instance())
        _subscriptions.When(visitors->OnVisitorPurchased, this, &VisitorsSubWindow::RefreshViews);
}
void VisitorsSubWindow::Hide() {
    ScrollView->Hide();
    InfoView->Hide();
    _subscriptions.End();
}
void VisitorsSubWindow::DeInit() {
    Hide();
}

bool VisitorsSubWindow::ShouldShowFilterTab() const {
    const Ref<CommonVisitorsManager> visitors = CommonVisitorsManager::Instance();
    return visitors && !visitors->GetWindowVisitorNames(true).empty();
}
bool VisitorsSubWindow::ShouldShowAttention() const {
    return Roster().HasNewVisitors();
}

void VisitorsSubWindow::OnInfoPickButtonClick() {
    FlipVisitorSelection(_currentVisitorName, true);
}
void VisitorsSubWindow::OnItemPickButtonClick(const std::string& name) {
    FlipVisitorSelection(name, false);
}

void VisitorsSubWindow::FlipVisitorSelection(const std::string& name, bool tryBuy) {
    if (Roster().IsVisitorUnlocked(name))
        Roster().SetVisitorSelection(name, !Roster().IsVisitorSelected(name));
    else if (const Ref<CommonVisitorsManager> visitors = CommonVisitorsManager::Instance();
             visitors && tryBuy)
        visitors->TryBuyVisitor(name);
    RefreshViews();
}

// Refreshes all visitors: when one is invited or sent away, the others' buttons may change.
void VisitorsSubWindow::RefreshViews() {
    ScrollView->RefreshItems(_currentVisitorName);
    InfoView->Refresh();
    OnItemsRefreshed.Fire();
}

}  // namespace Zadodir
