// The pages for avatars and frames: a grid of items, and details of the selected one.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/meta/vanity/windows/SelectableItemsView.h"
#include "game/meta/vanity/windows/VanityItemsWindow.h"

namespace Zadodir {

class PlayerAppearance;
class TextWrapper;
class TimerView;
class VanityItemView;

class VanitySelectableItem : public SelectableItemOf<VanityItemId> {
public:
    Engine::Ref<VanityItemView> View;
    Engine::Ref<Engine::Object> FbIcon;  // marks avatars of the type `FbPhoto`

    void Setup(const VanityItemId& item, const SelectableItemState& state, const Action& onClick) override;
    void SetSelected(bool selected) override;

    static void Describe(Engine::Fields<VanitySelectableItem>& f);

protected:
    bool IsPremium() const override;
    void SetItemAsViewed() override;
    Engine::Image& Picture() const override;
};

// The default frame has its own background.
class AvatarFrameSelectableItem final : public VanitySelectableItem {
public:
    std::shared_ptr<const Engine::Sprite> EmptyFrameBack;

    void Setup(const VanityItemId& item, const SelectableItemState& state, const Action& onClick) override;

    static void Describe(Engine::Fields<AvatarFrameSelectableItem>& f);
};

class VanityItemsScrollView final : public SelectableItemsView<VanitySelectableItem> {
    SelectableItemState StateOf(const VanityItemId& item, const VanityItemId& current) const override;
    int32_t UnlockIndexOf(const VanityItemId& item) const override;
};

// Details of the selected item. The preview shows a selected avatar in the player's frame, and a selected
// frame around the player's avatar.
class VanityItemInfoView final : public GameComponent {
public:
    Engine::Ref<ButtonWrapper> ApplyButton;
    Engine::Ref<TextWrapper> ButtonText, ItemName, ItemDescription;
    Engine::Ref<Zadodir::PlayerAppearance> PlayerAppearance;
    Engine::Ref<TimerView> Timer;

    void Setup(const Engine::Callback<>& applyButtonAction);
    void SetupSelectedItemInfo(const VanityItemId& item);

    static void Describe(Engine::Fields<VanityItemInfoView>& f);

private:
    void SetupItemDescription(const VanityUnlockItem& info, bool unlocked);
    void SetupItemRemainingTime(const VanityItemId& item, bool unlocked);
    void SetupButtonAppearance(const VanityUnlockItem& info, bool isPicked, bool unlocked);
};

class VanityItemsSubWindow final : public BaseVanityItemsSubWindow {
public:
    VanityItemType Type = VanityItemType::Avatar;
    Engine::Ref<VanityItemsScrollView> ScrollView;
    Engine::Ref<VanityItemInfoView> InfoView;

    void Init() override;
    void DeInit() override;
    void Show() override;
    void Hide() override;
    bool ShouldShowFilterTab() const override;
    bool ShouldShowAttention() const override;

    void RefreshItemsSelection(const VanityItemId& id);

    static void Describe(Engine::Fields<VanityItemsSubWindow>& f);

private:
    void OnPickButtonClick();
    void RefreshViews();
    void OnVanityItemPurchased(VanityItemType type);

    VanityItemId _currentItemId;  // selected in the grid; the player may wear another item
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
