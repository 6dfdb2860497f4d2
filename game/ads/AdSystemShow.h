// Shows an advert of the `AdSystem` and calls back when the advert is closed.
#pragma once

#include "framework/adsystem/IAdSystem.h"

namespace Zadodir {

enum class AdType : int32_t;

class AdSystemShow final : public Engine::Referable {
public:
    explicit AdSystemShow(Tarvik::IAdSystem& adSystem) : _adSystem(&adSystem) {}

    // False if nothing is shown; `closed` isn't called then. The argument of `closed` tells whether a
    // rewarded video has earned its reward; after an interstitial it is true.
    bool TryStart(AdType type, const std::string& placement, bool trackInHistory,
                  const Tarvik::AdEventPropertiesFactory& eventProperties,
                  const Engine::Callback<bool>& closed);
    void Forget();  // `closed` won't be called any more

private:
    void OnInterstitialClosed() { Finish(true); }
    void Finish(bool success);

    Engine::Ref<Tarvik::IAdSystem> _adSystem;
    Engine::Callback<bool> _closed;
};

}  // namespace Zadodir
