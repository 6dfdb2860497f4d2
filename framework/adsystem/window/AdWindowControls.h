// The controls in front of an advert: the countdown to the close button, the advert's link, the sound, and
// the back key.
#pragma once

#include <optional>

#include "framework/adsystem/window/AdVideoPlayer.h"
#include "framework/adsystem/window/AdWindowPopup.h"

namespace Tarvik {

class IAdWindowLogic {
public:
    virtual ~IAdWindowLogic() = default;

    virtual void OpenAdUrl() = 0;
    virtual void OnClose(bool withReward, bool loadingError) = 0;
};

class AdWindowControls final : public Engine::Component {
public:
    static constexpr float DefaultTestRewardedVideoShowDelay = 2;

    Engine::Ref<Engine::Button> CloseAdButton, ConsumeAdButton, DisableSoundButton, EnableSoundButton;
    Engine::Ref<Engine::Image> ProgressImage;
    Engine::Ref<Engine::Text> ProgressText;
    Engine::Ref<Tarvik::AdVideoPlayer> AdVideoPlayer;
    Engine::Ref<AdWindowPopup> AdPopup;

    bool Validate(const IInternalAdSystem& adSystem) const;
    // Without `closeAdButtonTimer`, the close button appears after the length of the clip, and for test units
    // after DefaultTestRewardedVideoShowDelay.
    void Init(Engine::Ref<IAdWindowLogic> logic, std::shared_ptr<const IAdUnitState> adUnitState,
              IInternalAdSystem& system, std::optional<float> closeAdButtonTimer);
    void Deinit();

    static void Describe(Engine::Fields<AdWindowControls>& f);

    void Started() override;
    void Step() override;

private:
    void SetupView();
    void ShowProgress();
    void CountDown();
    void ShowCloseButton();
    void OnVideoPrepared(Tarvik::AdVideoPlayer& player);
    void Close() { _logic->OnClose(true, false); }
    void OpenAdUrl() { _logic->OpenAdUrl(); }
    void TogglePopup();
    void DisableSound() { ChangeVideoSound(false); }
    void EnableSound() { ChangeVideoSound(true); }
    void ChangeVideoSound(bool isEnabled);

    Engine::Ref<IAdWindowLogic> _logic;
    std::shared_ptr<const IAdUnitState> _adUnitState;
    Engine::Ref<IInternalAdSystem> _system;
    float _closeAdButtonShowTimer = 0;
    std::optional<float> _closeAdButtonShowDelay;
    int32_t _lastProgress = 0;
    bool _isSoundButtonAvailable = false;
};

}  // namespace Tarvik
