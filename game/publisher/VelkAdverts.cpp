// The part of `VelkManager` for adverts.
#include "engine/data/JsonRecord.h"
#include "engine/platform/Json.h"
#include "engine/text/Text.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "framework/utils/Once.h"
#include "game/ads/AdType.h"
#include "game/ads/AdvertisementController.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/messages/ShopEvents.h"
#include "game/publisher/HouseAdverts.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;
using Services::Publisher;
using Tarvik::Log;

static constexpr const char* BottomSlot = "load_msg";
static constexpr const char* BannerSlot = "banner";

namespace {

// The JSON record that `Publisher::NativeAdData` returns.
struct NativeData {
    int32_t id = 0;
    std::string title, desc, button;

    static void Describe(Engine::Fields<NativeData>& f) {
        f.Value("id", &NativeData::id);
        f.Value("title", &NativeData::title);
        f.Value("desc", &NativeData::desc);
        f.Value("button", &NativeData::button);
    }
};

std::optional<NativeData> ReadNativeData(const std::string& text) {
    if (text.empty()) return {};
    try {
        NativeData data;
        Engine::ReadJson(Engine::Json::Parse(text, "an advert"), data);
        return data;
    } catch (const Engine::Error& e) {
        Log::TraceError(GameLogTag::Ads, e.what());
        return {};
    }
}

}  // namespace

// ---- Rewarded adverts ------------------------------------------------------------------------------------

static bool IsSceneThere() {
    return !BrothwickContext::Instance().LoadingService().LoadingInProcess();
}

static void Reward(const Engine::Callback<>& callback, const std::string& source) {
    callback();
    Tarvik::EventManager::Fire(
        AdvertisementWatched{source, AdType::Rewarded, Engine::Json::NewObject(), true});
}
static Engine::Task RewardInNextScene(Engine::Callback<> callback, std::string source) {
    co_await Engine::Until(IsSceneThere);
    Reward(callback, source);
}

void VelkManager::OnShowAd(const std::string& slot, const Engine::Callback<>& callback,
                           std::optional<AdPlacementType> placement) {
    if (GetChannel()) return callback();
    if (!CheckAdReady(slot)) return ShowTip(LocaleController::Translate("UI.Adverts.NoVideo"));
    const std::string source = placement ? AdvertisementManager::GetPlacementName(*placement) : "";
    auto onClosed = [this, callback, source](bool watched) {
        if (!watched) return ShowTip(LocaleController::Translate("UI.Adverts.NotWatched"));
        if (IsSceneThere()) return Reward(callback, source);
        Run(RewardInNextScene(callback, source));
    };
    if (_houseAdverts) _houseAdverts->Placement = source;
    Publisher::Current().OpenAd(slot, {this, Tarvik::Once(onClosed)});
}

bool VelkManager::CheckAdReady(const std::string& slot) const {
    return GetChannel() || Publisher::Current().IsAdReady(slot);
}
void VelkManager::CheckAdReady(const std::string& slot, Ref<Object> button) const {
    button->SetActive(CheckAdReady(slot));
}

// ---- Interstitials ----------------------------------------------------------------------------------------

void VelkManager::OnShowAdPlaque(const std::string& slot, bool isOppoShowPlaque,
                                 const Engine::Callback<>& callback) {
    if (GetBigLevelIndex() == 1) return;  // no interstitials in the first restaurant
    if (!Publisher::Current().IsAdOpenAt(slot, CurrentLevel()))
        return Log::TraceFormat(GameLogTag::Ads, "No advert \"{0}\" at level {1}", slot, CurrentLevel());
    const bool isPaidFor =
        GameState::HasInstance() && GameState::Instance().Get<AdvertisementController>().HasNoAds();
    if (isPaidFor || GetChannel() || (GetOppoChannel() && !isOppoShowPlaque)) return callback();
    auto onClosed = [this, callback](bool) {
        callback();
        Run(MarkRestaurant());
    };
    Publisher::Current().OpenAd(slot, {this, Tarvik::Once(onClosed)});
}

Engine::Task VelkManager::MarkRestaurant() {
    co_await Engine::Until(IsSceneThere);
    const std::string key = SceneName + "_key";
    if (LoadOrSaveData(key).empty()) LoadOrSaveData(key, "1");
}

// ---- Banners ---------------------------------------------------------------------------------------------

void VelkManager::OnShowMSG(const std::string& slot) {
    _isShowMsg = true;
    if (!BottomHT) return;
    BottomHT->SetActive(true);
    Publisher::Current().ShowNativeAd(slot, BottomHT, {}, {});
}

void VelkManager::OnHideMSG(const std::string& slot) {
    _isShowMsg = false;
    if (BottomHT) BottomHT->SetActive(false);
    Publisher::Current().CloseAd(slot);
}

void VelkManager::CheckMSGHide() {
    if (!_isShowMsg) return;
    OnHideMSG(BottomSlot);
    _isShowMsg = true;  // so that `CheckMSGShow` shows the banner again
}

void VelkManager::CheckMSGShow() {
    if (_isShowMsg) OnShowMSG(BottomSlot);
}

void VelkManager::OnShowNativeMSG(Ref<Object> panel, const std::vector<Ref<Object>>& buttons,
                                  Ref<Engine::Text> tip, const Engine::Callback<>& callback,
                                  const std::string& slot) {
    if (GetChannel()) return;
    if (!CheckAdReady(slot)) {
        for (const Ref<Object>& button : buttons) button->SetActive(false);
        tip->Owner().SetActive(false);
        return panel->SetActive(false);
    }
    const std::optional<NativeData> data = ReadNativeData(Publisher::Current().NativeAdData(slot));
    tip->SetText(!data ? "" : data->desc.empty() ? "更多精彩" : data->desc);
    if (data)
        for (const Ref<Object>& button : buttons)
            if (Ref<Engine::Text> label = button->GetBelow<Engine::Text>(Engine::Inactive::Include))
                label->SetText(data->button.empty() ? "查看详情" : data->button);
    auto onShown = [callback](bool shown) {
        if (shown) callback();
    };
    Publisher::Current().ShowNativeAd(slot, panel, buttons, {this, onShown});
}

void VelkManager::OnHideNativeMSG(const std::string& slot) {
    Publisher::Current().CloseAd(slot);
}

void VelkManager::ShowNativeAdBanner(Ref<Object> area) {
    if (!GetChannel() && CheckAdReady(BannerSlot))
        Publisher::Current().ShowNativeAd(BannerSlot, area, {area}, {});
}
void VelkManager::HideNativeAdBanner() {
    Publisher::Current().CloseAd(BannerSlot);
}

void VelkManager::SetWakeAdFlag(bool disableAds) {
    Publisher::Current().SetWakeAdsOff(disableAds);
}

}  // namespace Zadodir
