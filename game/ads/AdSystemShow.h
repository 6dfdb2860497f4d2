// One show of the advert module, and the one answer that it owes.
#pragma once

#include "framework/adsystem/IAdSystem.h"

namespace Zadodir {

enum class AdType : int32_t;

class AdSystemShow final : public Engine::Referable {
public:
    explicit AdSystemShow(Tarvik::IAdSystem& adSystem) : _adSystem(&adSystem) {}

    // False when nothing is shown; `closed` is not called then. It hears whether the advert was watched to its end.
    bool TryStart(AdType type, const std::string& placement, bool trackInHistory,
                  const Tarvik::AdEventPropertiesFactory& eventProperties,
                  const Engine::Callback<bool>& closed);
    void Forget();  // calls nobody

private:
    void OnInterstitialClosed() { Finish(true); }
    void Finish(bool success);

    Engine::Ref<Tarvik::IAdSystem> _adSystem;
    Engine::Callback<bool> _closed;
};

}  // namespace Zadodir
