#include "game/publisher/PublisherStatistics.h"

#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/events/LevelEvents.h"
#include "game/kitchen/KitchenTypes.h"
#include "game/meta/energy/EnergyController.h"
#include "game/publisher/VelkManager.h"
#include "game/room/tasks/TasksController.h"

namespace Zadodir {

using Engine::ToText;

PublisherStatistics::PublisherStatistics() {
    Tarvik::EventManager::Subscribe<LevelStarted>(this, &PublisherStatistics::OnLevelStarted);
    Tarvik::EventManager::Subscribe<LevelFinished>(this, &PublisherStatistics::OnLevelFinished);
}

// ---- Levels ----------------------------------------------------------------------------------------------

void PublisherStatistics::OnLevelStarted() {
    Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    const std::string level = publisher->GetLevelCustom();
    publisher->OnTjCustom("um_plus_game_level", {{"game_level", level}, {"game_status", "0"}});
    publisher->OnTjStartLevel(level);
}

static std::string ReasonOf(const LevelFinished& level) {
    if (level.Win) return {};
    switch (level.LimitLossReason) {
        case LevelLimitType::trash:
            return "使用垃圾桶";
        case LevelLimitType::visitor:
            return "顾客离开";
        case LevelLimitType::burn:
            return "做糊饭菜";
        default:
            return {};
    }
}

void PublisherStatistics::OnLevelFinished(const LevelFinished& finished) {
    Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    const std::string level = publisher->GetLevelCustom();
    finished.Win ? publisher->OnTjStartWin(level) : publisher->OnTjLevelFail(level);
    const size_t tasks =
        GameState::Instance().TasksController().GetCompletedTasks(publisher->SceneName).size();
    publisher->OnTjCustom("self_stage", {{"task", ToText(uint64_t{tasks})},
                                         {"level_id", level},
                                         {"room", ToText(publisher->GetBigLevelIndex())}});
    publisher->OnTjCustom(
        "um_plus_game_level",
        {{"game_level", level}, {"game_status", finished.Win ? "1" : "-1"}, {"reason", ReasonOf(finished)}});
}

// ---- Money -----------------------------------------------------------------------------------------------

void TokenChange::Send() const {
    Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    if (!publisher) return;
    const bool isLost = !IsGain || Token == Token::Energy;  // energy has always been told so
    publisher->OnTjCustom("pay_token_change", {{"appid", publisher->GetAppId()},
                                               {"pid", publisher->GetPid()},
                                               {"level_id", publisher->GetLevelCustom()},
                                               {"token_type", ToText(static_cast<int32_t>(Token))},
                                               {"before_token", ToText(Before)},
                                               {"change_token", ToText(Change)},
                                               {"after_token", ToText(After)},
                                               {"add_reduce", isLost ? "2" : "1"},
                                               {"reason", Reason},
                                               {"scene", InShop ? "3" : "2"}});
}

// ---- Time ------------------------------------------------------------------------------------------------

void PublisherStatistics::SendStayTime(VelkManager& publisher) const {
    Engine::Ref<CurrencyManager> wallet = GameState::TryGetManager<CurrencyManager>();
    if (!wallet) return;
    const std::string device = Engine::EnumName(Engine::Device::Current().Platform);
    const auto sinceStart = static_cast<int64_t>(Engine::Clock::Current().RealTime() * 1000);
    publisher.OnTjCustom("stay_time",
                         {{"brand", device},
                          {"model", device},
                          {"time", ToText(sinceStart)},
                          {"level_id", publisher.GetLevelCustom()},
                          {"token_coin", ToText(wallet->GetCurrencyValue(CurrencyType::Soft))},
                          {"token_diamond", ToText(wallet->GetCurrencyValue(CurrencyType::Hard))},
                          {"token_power", ToText(GameState::Instance().EnergyController().EnergyAmount())},
                          // No event with an end has begun.
                          {"activity_id", ""},
                          {"begain_time", ""},
                          {"valid_time", ""},
                          {"activity_progress", ""}});
}

// ---- The ways to the publisher ---------------------------------------------------------------------------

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
