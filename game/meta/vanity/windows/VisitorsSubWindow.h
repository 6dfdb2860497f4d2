// The page of the visitors whom the player has unlocked or can buy. A limited number of them can be invited
// to the restaurants.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/meta/vanity/windows/SelectableItemsView.h"
#include "game/meta/vanity/windows/VanityItemsWindow.h"

namespace Zadodir {

class TextWrapper;
class VisitorAnimationsPreview;
struct VisitorInfo;

class VisitorItemView final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> Image;
    std::shared_ptr<const Engine::Sprite> DefaultSprite;

    void Setup(const std::string& name);

    static void Describe(Engine::Fields<VisitorItemView>& f);
};

class VisitorSelectableItem final : public SelectableItemOf<std::string> {
public:
    Engine::Ref<VisitorItemView> View;
    std::shared_ptr<const Engine::Sprite> PremiumBackSprite;
    Engine::Ref<Engine::Object> EmptyIcon;  // says that the visitor can still be invited
    Engine::Ref<ButtonWrapper> PickButton;  // invites the visitor, or takes the invitation back

    void Setup(const std::string& name, const SelectableItemState& state, const Action& onClick) override;
    void SetupPickButtonAction(const Action& action) { _pickButtonAction = action; }
    void SetSelected(bool selected) override;
    void SetupLockState(bool locked) override;
    void UpdateEmptyIcon();

    static void Describe(Engine::Fields<VisitorSelectableItem>& f);

private:
    void OnClick() override;
    void OnPick();
    bool IsPremium() const override;
    void SetItemAsViewed() override;
    Engine::Image& Picture() const override;

    Action _pickButtonAction;
};

class VisitorsScrollView final : public SelectableItemsView<VisitorSelectableItem> {
public:
    Action OnPickButtonClick;

private:
    SelectableItemState StateOf(const std::string& name, const std::string& current) const override;
    int32_t UnlockIndexOf(const std::string& name) const override;
    void SetupItem(VisitorSelectableItem& cell, const std::string& name, const std::string& current) override;
};

class VisitorInfoView final : public GameComponent {
public:
    Engine::Ref<VisitorAnimationsPreview> AnimationsPreview;
    Engine::Ref<ButtonWrapper> ApplyButton;
    std::shared_ptr<const Engine::Sprite> UnlockedButtonSprite, SelectedButtonSprite;
    Engine::Ref<TextWrapper> ButtonText, VisitorCategory, SelectionCounter;
    Engine::Color FullVisitorsCounterColor{0, 1, 0, 1};

    void Setup(const Engine::Callback<>& applyButtonAction);
    void SetupSelectedVisitorInfo(const std::string& name);
    void Refresh();

    static void Describe(Engine::Fields<VisitorInfoView>& f);

private:
    void SetupButtonAppearance(const VisitorInfo& info);
    void RefreshSelectionCounter();

    std::string _currentVisitorName;
    std::optional<Engine::Color> _defaultCounterColor;
};

class VisitorsSubWindow final : public BaseVanityItemsSubWindow {
public:
    Engine::Ref<VisitorsScrollView> ScrollView;
    Engine::Ref<VisitorInfoView> InfoView;

    void Init() override;
    void DeInit() override;
    void Show() override;
    void Hide() override;
    bool ShouldShowFilterTab() const override;
    bool ShouldShowAttention() const override;

    void RefreshVisitorsSelection(const std::string& name);

    static void Describe(Engine::Fields<VisitorsSubWindow>& f);

private:
    void OnInfoPickButtonClick();
    void OnItemPickButtonClick(const std::string& name);
    void FlipVisitorSelection(const std::string& name, bool tryBuy);
    void RefreshViews();

    std::string _currentVisitorName;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
