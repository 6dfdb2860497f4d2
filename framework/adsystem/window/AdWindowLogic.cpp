#include "framework/adsystem/window/AdWindowLogic.h"

#include "framework/adsystem/window/ValidateHelper.h"

namespace Tarvik {

void AdWindowLogic::Describe(Engine::Fields<AdWindowLogic>& f) {
    PARTS(f, AdVideoPlayer, AdWindowControls, ReleaseImage);
}

bool AdWindowLogic::Validate(const IInternalAdSystem& adSystem) const {
    bool isValid = ValidateHelper::ValidateReference(*this, adSystem, ReleaseImage, "ReleaseImage");
    isValid &= ValidateHelper::ValidateReference(*this, adSystem, AdVideoPlayer, "AdVideoPlayer");
    isValid &= ValidateHelper::ValidateReference(*this, adSystem, AdWindowControls, "AdWindowControls");
    if (AdVideoPlayer) isValid &= AdVideoPlayer->Validate(adSystem);
    if (AdWindowControls) isValid &= AdWindowControls->Validate(adSystem);
    return isValid;
}

bool AdWindowLogic::Begin(IInternalAdSystem& system, std::shared_ptr<const IAdUnitState> adUnit) {
    if (!Validate(system)) {
        Owner().SetActive(false);
        return false;
    }
    _system = &system;
    _adUnit = std::move(adUnit);
    _clicks = 0;
    return true;
}

void AdWindowLogic::ShowControls(std::optional<float> closeDelay) {
    AdWindowControls->Init(this, _adUnit, *_system, closeDelay);
    Owner().SetActive(true);
}

void AdWindowLogic::Show(std::shared_ptr<const Engine::Sprite> image) {
    ReleaseImage->Owner().SetActive(image != nullptr);
    ReleaseImage->SetSprite(std::move(image));
    AdVideoPlayer->OnError = {this, &AdWindowLogic::OnVideoErrorReceived};
    AdVideoPlayer->Init(*_system, _adUnit);
}

void AdWindowLogic::ShowWrongUnit() const {
    const IAdUnitState& unit = *_adUnit;
    _system->LogFormat(LogType::Error, "Tarvik.AdSystem.{0}.Init: invalid ad unit provided: {1}", Name(),
                       Engine::ReadableName(typeid(unit).name()));
}

void AdWindowLogic::OpenAdUrl() {
    if (!_system) return;
    _system->LogFormat(LogType::Log, "Tarvik.AdSystem.{0}.OpenAdUrl", Name());
    _system->ConsumeAdUnit(*_adUnit);
    ++_clicks;
}

void AdWindowLogic::OnClose(bool withReward, bool loadingError) {
    if (!_system) return;
    _system->LogFormat(LogType::Log, "Tarvik.AdSystem.{0}.OnClose", Name());
    const std::shared_ptr<const IAdUnitState> unit = _adUnit;
    Close(*_system, *unit, _clicks, withReward, loadingError);
}

void AdWindowLogic::OnVideoErrorReceived(const std::string& error) {
    _system->LogFormat(LogType::Error, "Tarvik.AdSystem.{0}.OnVideoErrorReceived: error = '{1}'", Name(),
                       error);
    OnClose(false, true);
}

void AdWindowLogic::DeInit() {
    if (_system) _system->ChangeBackgroundSoundMute(false);
    _adUnit = nullptr;
    _clicks = 0;
    if (ReleaseImage) {
        ReleaseImage->SetSprite(nullptr);
        ReleaseImage->Owner().SetActive(false);
    }
    if (AdVideoPlayer) {
        AdVideoPlayer->Deinit();
        AdVideoPlayer->OnError = {};
    }
    if (AdWindowControls) AdWindowControls->Deinit();
    _system = {};
}

// ---- Interstitials ---------------------------------------------------------------------------------------

bool AdWindowLogicInterstitial::Init(IInternalAdSystem& system,
                                     std::shared_ptr<const IAdUnitState> adUnitState,
                                     const InterstitialShow& show) {
    if (!Begin(system, std::move(adUnitState))) return false;
    _show = show;
    ShowControls(show.AsRewardedVideoFallback
                     ? system.GetCloseRewardedVideoFallbackDelay(show.IsFallbackConfigUsed)
                     : system.GetCloseInterstitialButtonShowDelay(show.IsFallbackConfigUsed));
    if (_adUnit->IsTestUnit) return true;
    if (const auto unit = std::dynamic_pointer_cast<const InterstitialAdUnitState>(_adUnit))
        Show(unit->Sprite);
    else
        ShowWrongUnit();
    return true;
}

void AdWindowLogicInterstitial::Close(IInternalAdSystem& system, const IAdUnitState& adUnit, int32_t clicks,
                                      bool withReward, bool loadingError) {
    const InterstitialShow show = _show;
    system.SendInterstitialAdClosedAnalyticsEvents(adUnit, clicks, loadingError, show.IsOfflineWatch);
    system.CloseInterstitialWindow(show, loadingError, withReward);
}

// ---- Rewarded videos -------------------------------------------------------------------------------------

bool AdWindowLogicRewarded::Init(IInternalAdSystem& system, std::shared_ptr<const IAdUnitState> adUnitState,
                                 AdEventPropertiesFactory customDataFactory, const std::string& placementName,
                                 bool trackInHistory) {
    if (!Begin(system, std::move(adUnitState))) return false;
    _customDataFactory = std::move(customDataFactory);
    _placementName = placementName;
    _trackInHistory = trackInHistory;
    system.LogFormat(LogType::Log, "Tarvik.AdSystem.AdWindowLogicRewarded.Init: show rewarded video '{0}'",
                     _adUnit->Id);
    ShowControls({});
    if (_adUnit->IsTestUnit) return true;
    if (dynamic_cast<const RewardedAdUnitState*>(_adUnit.get()))
        Show(nullptr);
    else
        ShowWrongUnit();
    return true;
}

void AdWindowLogicRewarded::DeInit() {
    if (_system) _system->Log(LogType::Log, "Tarvik.AdSystem.AdWindowLogicRewarded.DeInit");
    AdWindowLogic::DeInit();
}

void AdWindowLogicRewarded::Close(IInternalAdSystem& system, const IAdUnitState& adUnit, int32_t clicks,
                                  bool withReward, bool loadingError) {
    const std::string placement = _placementName;
    const bool tracks = _trackInHistory;
    system.SendRewardedClosedAnalyticsEvents(
        adUnit, clicks, _customDataFactory ? _customDataFactory() : AdEventProperties(), loadingError);
    system.CloseRewardedWindow(placement, tracks, withReward, loadingError);
}

}  // namespace Tarvik
