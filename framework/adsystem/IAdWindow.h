// The full-screen window that shows the module's adverts: a component of the template "AdSystem/AdWindow".
#pragma once

#include "framework/adsystem/IInternalAdSystem.h"

namespace Tarvik {

class IAdWindow {
public:
    virtual ~IAdWindow() = default;

    // Logs the parts that the template lacks.
    virtual bool Validate(IInternalAdSystem& adSystem) = 0;

    // Both functions show an advert in the layout of its kind, or a test unit in the test layout. False when nothing
    // can be shown; the module then closes the window itself.
    virtual bool InitInterstitialLogic(IInternalAdSystem& adSystem,
                                       std::shared_ptr<const IAdUnitState> adUnitState,
                                       const InterstitialShow& show) = 0;
    virtual bool InitRewardedLogic(IInternalAdSystem& adSystem,
                                   std::shared_ptr<const IAdUnitState> adUnitState,
                                   AdEventPropertiesFactory customDataFactory,
                                   const std::string& placementName, bool trackInHistory) = 0;

    // Hides the window and forgets its advert.
    virtual void DeInit() = 0;
};

}  // namespace Tarvik
