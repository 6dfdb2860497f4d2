// The advert module's window, with one layout for adverts and another for test adverts.
#pragma once

#include "framework/adsystem/IAdWindow.h"
#include "framework/adsystem/window/AdWindowLogic.h"

namespace Tarvik {

// AdWindow, AdWindowLogicInterstitial and AdWindowLogicRewarded belong on the same object: for a show, one of
// the two logics activates that object, and AdWindow::DeInit deactivates it.
class AdWindow final : public Engine::Component, public IAdWindow {
public:
    Engine::Ref<Engine::Object> TestLayoutRoot;
    Engine::Ref<Engine::Object> ReleaseLayoutRoot;

    bool Validate(IInternalAdSystem& adSystem) override;
    bool InitInterstitialLogic(IInternalAdSystem& system, std::shared_ptr<const IAdUnitState> adUnitState,
                               const InterstitialShow& show) override;
    bool InitRewardedLogic(IInternalAdSystem& system, std::shared_ptr<const IAdUnitState> adUnitState,
                           AdEventPropertiesFactory customDataFactory, const std::string& placementName,
                           bool trackInHistory) override;
    void DeInit() override;

    static void Describe(Engine::Fields<AdWindow>& f);

private:
    void ShowLayout(bool isTestUnit) const;
    void DeInitLogics() const;

    Engine::Ref<AdWindowLogicInterstitial> _adWindowLogicInterstitial;
    Engine::Ref<AdWindowLogicRewarded> _adWindowLogicRewarded;
};

void RegisterAdWindowTypes();

}  // namespace Tarvik
