// The popup after a login or logout, and LoginPromoPopup, which opens no window.
#pragma once

#include "game/ui/popups/PopupHandler.h"

namespace Zadodir {

struct Scene_BeforeLoading;
struct State_UploadResult;

class LoginResultPopupHandler final : public PopupHandler {
public:
    PopupEventType EventTypeFlags() const override { return PopupEventType::All; }
    PopupSeverity Severity() const override { return PopupSeverity::Maximum; }
    PopupPriority Priority() const override { return PopupPriority::LoginResult; }
    bool ShouldShow() const override;
    bool TryShow() override;

    void Init() override;

private:
    void OnUploaded(const State_UploadResult& e);
    void OnSceneStartedLoading(const Scene_BeforeLoading& e);

    bool _isReloading = false;
};

std::unique_ptr<PopupHandler> LoginPromoPopup();

}  // namespace Zadodir
