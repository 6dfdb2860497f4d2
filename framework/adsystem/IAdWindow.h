// The advert module's full-screen window, a component of the template "AdSystem/AdWindow".
#pragma once

#include "framework/adsystem/IInternalAdSystem.h"

namespace Tarvik {

class IAdWindow {
public:
    virtual ~IAdWindow() = default;

    // Returns false when the window's template lacks something that it needs, and logs what.
    virtual bool Validate(IInternalAdSystem& adSystem) = 0;

    // Both functions return false when the window can't be used; the module then releases it.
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
