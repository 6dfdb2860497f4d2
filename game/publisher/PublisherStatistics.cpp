#include "game/publisher/PublisherStatistics.h"

#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/logger/Log.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

using Engine::ToText;

void TellPublisher(const std::string& eventId, const VelkManager::Parameters& parameters) {
    if (const auto publisher = VelkManager::Instance()) publisher->OnTjCustom(eventId, parameters);
}

// ---- Money -----------------------------------------------------------------------------------------------

// Only logs failures, since the change itself has been made already.
void TokenChange::Send() const {
    try {
        if (auto publisher = VelkManager::Instance()) SendTo(*publisher);
    } catch (const std::exception& failure) {
        Tarvik::Log::TraceException(failure, true);
    }
}

void TokenChange::SendTo(VelkManager& publisher) const {
    publisher.OnTjCustom("pay_token_change", {{"appid", publisher.GetAppId()},
                                              {"pid", publisher.GetPid()},
                                              {"level_id", publisher.GetLevelCustom()},
                                              {"token_type", ToText(static_cast<int32_t>(Token))},
                                              {"before_token", ToText(Before)},
                                              {"change_token", ToText(Change)},
                                              {"after_token", ToText(After)},
                                              {"add_reduce", IsGain ? "1" : "2"},
                                              {"reason", Reason},
                                              {"scene", InShop ? "3" : "2"}});
}

// ---- Time ------------------------------------------------------------------------------------------------

// Of several running events, only the last one below is reported.
static VelkManager::Parameters RunningEvent() {
    std::string id, begins, ends, progress;
    const auto look = [&](const char* name, const auto& event) {
        if (!event.IsEventActive()) return;
        id = name, begins = event.GetStartTime(), ends = event.GetEndTime(), progress = event.GetProgress();
    };
    const GameState& game = GameState::Instance();
    look("Subscribers", game.Get<SubscribersEventController>());
    look("Strike", game.Get<StrikeEventController>());
    look("Tournaments", game.Get<TournamentsController>());
    return {
        {"activity_id", id}, {"begain_time", begins}, {"valid_time", ends}, {"activity_progress", progress}};
}

void SendStayTime(VelkManager& publisher) {
    Engine::Ref<CurrencyManager> wallet = CurrencyManager::Instance();
    if (!wallet) return;
    const Engine::Device& device = Engine::Device::Current();
    const auto sinceStart = static_cast<int64_t>(Engine::Clock::Current().RealTime() * 1000);
    VelkManager::Parameters stay{
        {"brand", device.Maker},
        {"model", device.Model},
        {"time", ToText(sinceStart)},
        {"level_id", publisher.GetLevelCustom()},
        {"token_coin", ToText(wallet->GetCurrencyValue(CurrencyType::Soft))},
        {"token_diamond", ToText(wallet->GetCurrencyValue(CurrencyType::Hard))},
        {"token_power", ToText(GameState::Instance().Get<EnergyController>().EnergyAmount())}};
    for (auto& each : RunningEvent()) stay.push_back(std::move(each));
    publisher.OnTjCustom("stay_time", stay);
}

// ---- Sending ---------------------------------------------------------------------------------------------

void VelkManager::OnTjCustom(const std::string& eventId, const Parameters& parameters) {
    Services::Publisher::Current().SendEvent(eventId, parameters);
}
void VelkManager::OnTjStartLevel(const std::string& level) {
    Services::Publisher::Current().LevelStarted(level);
}
void VelkManager::OnTjLevelFail(const std::string& level) {
    Services::Publisher::Current().LevelFailed(level);
}
void VelkManager::OnTjStartWin(const std::string& level) {
    Services::Publisher::Current().LevelFinished(level);
}

}  // namespace Zadodir
