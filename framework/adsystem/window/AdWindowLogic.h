// Runs the show of an advert: fills the window, counts the taps on the advert's link, and reports how the
// show ended.
#pragma once

#include "framework/adsystem/window/AdWindowControls.h"

namespace Tarvik {

class AdWindowLogic : public Engine::Component, public IAdWindowLogic {
public:
    Engine::Ref<Tarvik::AdVideoPlayer> AdVideoPlayer;
    Engine::Ref<Tarvik::AdWindowControls> AdWindowControls;
    Engine::Ref<Engine::Image> ReleaseImage;

    bool Validate(const IInternalAdSystem& adSystem) const;
    virtual void DeInit();

    void OpenAdUrl() override;
    void OnClose(bool withReward, bool loadingError) override;

    static void Describe(Engine::Fields<AdWindowLogic>& f);

protected:
    // False when the template lacks something; nothing is shown then.
    bool Begin(IInternalAdSystem& system, std::shared_ptr<const IAdUnitState> adUnit);
    void ShowControls(std::optional<float> closeDelay);
    void Show(std::shared_ptr<const Engine::Sprite> image);
    void ShowWrongUnit() const;

    virtual std::string_view Name() const = 0;
    // Sends the analytics event and tells `system` that the show is over. The next advert may begin inside
    // this call.
    virtual void Close(IInternalAdSystem& system, const IAdUnitState& adUnit, int32_t clicks, bool withReward,
                       bool loadingError) = 0;

    Engine::Ref<IInternalAdSystem> _system;
    std::shared_ptr<const IAdUnitState> _adUnit;

private:
    void OnVideoErrorReceived(const std::string& error);

    int32_t _clicks = 0;
};

class AdWindowLogicInterstitial final : public AdWindowLogic {
public:
    bool Init(IInternalAdSystem& system, std::shared_ptr<const IAdUnitState> adUnitState,
              const InterstitialShow& show);

private:
    std::string_view Name() const override { return "AdWindowLogicInterstitial"; }
    void Close(IInternalAdSystem& system, const IAdUnitState& adUnit, int32_t clicks, bool withReward,
               bool loadingError) override;

    InterstitialShow _show;
};

class AdWindowLogicRewarded final : public AdWindowLogic {
public:
    bool Init(IInternalAdSystem& system, std::shared_ptr<const IAdUnitState> adUnitState,
              AdEventPropertiesFactory customDataFactory, const std::string& placementName,
              bool trackInHistory);
    void DeInit() override;

private:
    std::string_view Name() const override { return "AdWindowLogicRewarded"; }
    void Close(IInternalAdSystem& system, const IAdUnitState& adUnit, int32_t clicks, bool withReward,
               bool loadingError) override;

    AdEventPropertiesFactory _customDataFactory;
    std::string _placementName;
    bool _trackInHistory = false;
};

}  // namespace Tarvik
