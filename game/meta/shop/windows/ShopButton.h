// The room's button for the shop, and the mark on it for a new chest.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "game/ui/hud/BaseLayoutUI.h"

namespace Zadodir {

class ButtonWrapper;
class TextWrapper;
struct Window_Hide;
struct Window_Show;

class ShopButton final : public BaseLayoutElementUI {
public:
    void Init() override;

    static void Describe(Engine::Fields<ShopButton>& f) { f.Base<BaseUI>(); }

private:
    static void OnClick();
};

// Shows `Mark` while there is a chest that the player hasn't seen in the shop.
class ShopWindowAttention final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> Mark;

    void Init();

    static void Describe(Engine::Fields<ShopWindowAttention>& f);

    void Created() override;

private:
    static constexpr int32_t NothingShown = std::numeric_limits<int32_t>::min();

    void ResetAttentionInfo();
    void OnShopWindowShown(const Window_Show& e);
    void OnShopWindowHidden(const Window_Hide& e);

    int32_t _lastShownRewardLevel = NothingShown;
    Tarvik::IntervalAsyncUpdater _asyncUpdater{{this, &ShopWindowAttention::Init}, 1};
    Tarvik::Subscriptions _subscriptions;
};

// A button in the HUD that does nothing yet, and hides when a purchase has ended.
class PlaceholderHudButton final : public BaseLayoutElementUI {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<TextWrapper> TimerText;

    void Init() override;
    void Show(bool force) override;
    void OnVisibleChanged() override;

    static void Describe(Engine::Fields<PlaceholderHudButton>& f);

private:
    void OnPurchaseMade() { Hide(false); }

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
