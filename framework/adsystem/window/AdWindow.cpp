#include "framework/adsystem/window/AdWindow.h"

#include "framework/adsystem/window/ValidateHelper.h"

namespace Tarvik {

void RegisterAdWindowTypes() {
    ADD_TYPES(AdWindow, AdWindowLogicInterstitial, AdWindowLogicRewarded, AdWindowControls, AdWindowPopup,
              AdVideoPlayer);
}

void AdWindow::Describe(Engine::Fields<AdWindow>& f) {
    f.Value("TestLayoutRoot", &AdWindow::TestLayoutRoot);
    PARTS(f, ReleaseLayoutRoot);
    f.Value("AdWindowLogicInterstitial", &AdWindow::_adWindowLogicInterstitial).Required();
    f.Value("AdWindowLogicRewarded", &AdWindow::_adWindowLogicRewarded).Required();
}

bool AdWindow::Validate(IInternalAdSystem& adSystem) {
    auto isThere = [&](const Engine::AnyRef& reference, std::string_view name) {
        return ValidateHelper::ValidateReference(*this, adSystem, reference, name);
    };
    bool isValid = isThere(_adWindowLogicInterstitial, "_adWindowLogicInterstitial");
    isValid &= isThere(_adWindowLogicRewarded, "_adWindowLogicRewarded");
    isValid &= isThere(ReleaseLayoutRoot, "ReleaseLayoutRoot");
    if (_adWindowLogicInterstitial) isValid &= _adWindowLogicInterstitial->Validate(adSystem);
    if (_adWindowLogicRewarded) isValid &= _adWindowLogicRewarded->Validate(adSystem);
    return isValid;
}

bool AdWindow::InitInterstitialLogic(IInternalAdSystem& system,
                                     std::shared_ptr<const IAdUnitState> adUnitState,
                                     const InterstitialShow& show) {
    const bool isTestUnit = adUnitState->IsTestUnit;
    DeInitLogics();
    if (!_adWindowLogicInterstitial || !_adWindowLogicInterstitial->Init(system, adUnitState, show))
        return false;
    ShowLayout(isTestUnit);
    return true;
}

bool AdWindow::InitRewardedLogic(IInternalAdSystem& system, std::shared_ptr<const IAdUnitState> adUnitState,
                                 AdEventPropertiesFactory customDataFactory, const std::string& placementName,
                                 bool trackInHistory) {
    const bool isTestUnit = adUnitState->IsTestUnit;
    DeInitLogics();
    if (!_adWindowLogicRewarded ||
        !_adWindowLogicRewarded->Init(system, std::move(adUnitState), std::move(customDataFactory),
                                      placementName, trackInHistory))
        return false;
    ShowLayout(isTestUnit);
    return true;
}

void AdWindow::ShowLayout(bool isTestUnit) const {
    if (TestLayoutRoot) TestLayoutRoot->SetActive(isTestUnit);
    if (ReleaseLayoutRoot) ReleaseLayoutRoot->SetActive(!isTestUnit);
}

void AdWindow::DeInitLogics() const {
    if (_adWindowLogicInterstitial) _adWindowLogicInterstitial->DeInit();
    if (_adWindowLogicRewarded) _adWindowLogicRewarded->DeInit();
}

void AdWindow::DeInit() {
    Owner().SetActive(false);
    DeInitLogics();
    if (TestLayoutRoot) TestLayoutRoot->SetActive(false);
}

}  // namespace Tarvik
