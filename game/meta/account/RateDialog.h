// Asks successful players to rate the game.
#pragma once

#include "game/core/state/BaseManager.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;
class PopupHandler;

class BaseRateDialogManager : public SceneManager<BaseRateDialogManager> {
public:
    BaseRateDialogManager();

    static bool CanShowRateDialog();
    static bool IsWindowDownloaded();
    static bool TryShowDefaultRateDialogWindow();

    virtual bool ShowRateDialog() = 0;
    virtual void DebugShowRateDialog() = 0;

    static void OnRatePressedAction();
    static void OnDialogDeclinedAction();
    static void OnTechSupportPressed();

    // Chooses the subclass by the platform and by RateDialogController::IsNative.
    static std::unique_ptr<BaseRateDialogManager> Create();
};

class RateDialogManager final : public BaseRateDialogManager {
public:
    bool ShowRateDialog() override { return CanShowRateDialog() && TryShowDefaultRateDialogWindow(); }
    void DebugShowRateDialog() override { TryShowDefaultRateDialogWindow(); }
};

// Only takes its turn among the popups: neither the game nor the store asks for a rating.
class GoogleRateDialogManager final : public BaseRateDialogManager {
public:
    bool ShowRateDialog() override { return CanShowRateDialog(); }
    void DebugShowRateDialog() override {}
};

class IosRateDialogManager final : public BaseRateDialogManager {
public:
    bool ShowRateDialog() override;
    void DebugShowRateDialog() override;
};

std::unique_ptr<PopupHandler> RateDialogPopup();

class RateWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> RateButton, DeclineButton, TechSupportButton;

    void Init() override;

    static void Describe(Engine::Fields<RateWindow>& f);

private:
    void HideAndCall(void (*action)());
};

}  // namespace Zadodir
