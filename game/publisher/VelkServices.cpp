#include <algorithm>
#include <map>

#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "engine/platform/XmlDocument.h"
#include "engine/text/Text.h"
#include "engine/time/Clock.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/bundles/NetUtils.h"
#include "game/core/configs/Configs.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Engine::DateTime;
using Engine::HttpAnswer;
using Services::Publisher;
using Services::PublisherPage;
using Tarvik::Log;

static bool IsGood(const HttpAnswer& answer) {
    return answer.Error.empty() && !answer.HttpError;
}

// ---- Server time -----------------------------------------------------------------------------------------

static void TellServerTime(bool done, std::string_view reply, const Engine::Callback<DateTime>& callback) {
    static const DateTime Start(Engine::DateParts{.Year = 1970, .Hour = 8});
    static const int64_t Longest =
        (DateTime(Engine::DateParts{.Year = 9999}) - Start) / Engine::TicksPerMillisecond;
    int64_t milliseconds = 0;
    if (!done)
        Log::TraceErrorFormat(GameLogTag::Utils, "The server's time can't be fetched: {0}", reply);
    else if (reply.empty())
        Log::TraceError(GameLogTag::Utils, "DATE is null");
    else if (!Engine::TryParse(Engine::Trim(reply), milliseconds) || milliseconds < 0 ||
             milliseconds > Longest)
        Log::TraceError(GameLogTag::Utils, "The server's time can't be read");
    else
        callback(Start + milliseconds * Engine::TicksPerMillisecond);
}

static int64_t TicksSinceStart() {
    return static_cast<int64_t>(Engine::Clock::Current().RealTime() * Engine::TicksPerSecond);
}

std::optional<DateTime> VelkManager::ServerTime() const {
    if (!_serverTimeAtStart) return {};
    return *_serverTimeAtStart + TicksSinceStart();
}

void VelkManager::GetServerTime(const Engine::Callback<DateTime>& onTime) {
    const Engine::Callback<DateTime> callback{this, [this, onTime](DateTime now) {
                                                  _serverTimeAtStart = now - TicksSinceStart();
                                                  onTime(now);
                                              }};
    const std::string& address = Configs::Current().PublisherAddress;
    if (address.empty()) {
        auto onReply = [callback](bool done, const std::string& reply) {
            TellServerTime(done, reply, callback);
        };
        return Publisher::Current().GetServerTime({this, onReply});
    }
    auto onAnswer = [callback](const HttpAnswer& answer) {
        TellServerTime(IsGood(answer), IsGood(answer) ? answer.Body : answer.Error, callback);
    };
    Engine::HttpClient::Current().Send(
        {.Url = Engine::JoinPath(address, "getTime"), .Timeout = NetUtils::WWWTimeTimeout}, {this, onAnswer});
}

// ---- Remote values and pages -----------------------------------------------------------------------------

std::string VelkManager::GetConfigValue(const std::string& key) const {
    if (!key.empty()) return Publisher::Current().RemoteValue(key);
    Log::TraceError(GameLogTag::Utils, "获取线上参数错误,请检查key:");
    return {};
}

void VelkManager::GetServerConfig(const std::string& key,
                                  const Engine::Callback<const std::string&>& callback) {
    auto onFetched = [key, callback](bool done) {
        if (done) callback(Publisher::Current().RemoteValue(key));
    };
    Publisher::Current().FetchRemoteValues({this, onFetched});
}

static void Say(const std::string& words) {
    CommonWindowsHelper::TryShowNoticeWindow(words, true);
}
static void OpenPage(PublisherPage page, std::string_view wordsId) {
    if (Publisher::Current().HasPage(page)) return Publisher::Current().OpenPage(page);
    Say(LocaleController::Translate(wordsId));
}

void VelkManager::OpenPrivacy() {
    OpenPage(PublisherPage::Privacy, "Windows.NoticeWindow.Privacy");
}
void VelkManager::OpenUserAgreementByWeb() {
    OpenPage(PublisherPage::UserAgreement, "Windows.NoticeWindow.UserAgreement");
}
void VelkManager::ShowUserFeedback() {
    OpenPage(PublisherPage::Feedback, "Windows.NoticeWindow.Feedback");
}
void VelkManager::OnMoreGame() {
    Publisher::Current().OpenPage(PublisherPage::MoreGames);
}

void VelkManager::OpenWXSuport() {
    const ConfigSettings& settings = Configs::Current();
    if (settings.WeChatServiceLink.empty())
        return Say(LocaleController::TranslateFormat("Windows.NoticeWindow.Support", LoginId()));
    auto onLogin = [this, settings](bool done) {
        if (!done) return ShowLoginError("NoWeChatUser", "WeChat's login for the support has failed");
        Publisher::Current().OpenWeChatSupport(settings.WeChatCompanyId, settings.WeChatServiceLink);
    };
    Publisher::Current().LoginToWeChat({this, onLogin});
}

// ---- On the device ---------------------------------------------------------------------------------------

bool VelkManager::Vibrate() const {
    if (!LoadOrSaveData("Vibrate").empty()) return false;
    Engine::Device::Current().Vibrate();
    return true;
}

void VelkManager::StartDelayedCall(const Engine::Callback<>& callback, float seconds, bool ignoreTimeScale) {
    Engine::Tasks::Current().CallAfter(this, seconds, callback,
                                       ignoreTimeScale ? Engine::TimeKind::Real : Engine::TimeKind::Scaled);
}

void VelkManager::ShowTip(const std::string& text) {
    if (!Tip) return;
    _tipMove.Stop();
    Tip->Owner().SetActive(true);
    Tip->SetText(text);
    _tipMove = Run(MoveTip());
}

Engine::Task VelkManager::MoveTip() {
    static constexpr float Low = 300, High = 600, Duration = 1;
    for (float time = 0; time < Duration; time += Engine::Clock::Current().UnscaledDelta()) {
        float left = 1 - time / Duration;
        Tip->Owner().SetLocalPosition({0, High - (High - Low) * left * left});
        co_await Engine::NextFrame();
    }
    Tip->Owner().SetActive(false);
}

// ---- The player's level ----------------------------------------------------------------------------------

int32_t VelkManager::GetBigLevelIndex() const {
    static const std::map<std::string_view, int32_t> Restaurants{{"FrostBar", 2},  {"GreenBowl", 3},
                                                                 {"Trattoria", 4}, {"Harbour", 5},
                                                                 {"FilmDiner", 6}, {"SandTerrace", 7}};
    auto restaurant = Restaurants.find(SceneName);
    return restaurant == Restaurants.end() ? 1 : restaurant->second;
}

int32_t VelkManager::CurrentLevel() const {
    if (!GameState::HasInstance()) return 1;
    return GameState::Instance().Get<ProgressController>().GetCurrentEpisodeLevel(SceneName).LevelIndex + 1;
}

std::string VelkManager::GetLevelCustom() const {
    return Engine::Format("{0}_{1}_{2}", GetBigLevelIndex(), SceneName, CurrentLevel());
}

// ---- Testers ---------------------------------------------------------------------------------------------

void VelkManager::Download(const std::string& file, void (VelkManager::*read)(const std::string&)) {
    const std::string& folder = Configs::Current().PublisherConfigsAddress;
    if (folder.empty()) return;
    const std::string url = Engine::JoinPath(folder, file);
    auto onAnswer = [this, url, read](const HttpAnswer& answer) {
        if (!IsGood(answer)) return Log::TraceError(GameLogTag::Utils, "加载文件失败：" + url);
        (this->*read)(answer.Body);
    };
    Engine::HttpClient::Current().Send({.Url = url, .Timeout = NetUtils::WWWTimeTimeout}, {this, onAnswer});
}

void VelkManager::LoadTesterSwitch() {
    Download("gm.xml", &VelkManager::ReadTesterSwitch);
}
void VelkManager::LoadTesters() {
    Download("loginids.txt", &VelkManager::ReadTesters);
}

void VelkManager::ReadTesterSwitch(const std::string& xml) {
    try {
        Engine::XmlDocument document = Engine::XmlDocument::Parse(xml, "gm.xml");
        for (const Engine::XmlMatch& data : document.Root().Select("//data")) {
            int32_t open = 0;
            if (Engine::TryParse(Engine::Trim(data.Node.Child("OpenGM").Text()), open))
                IsOpenGM = open == 1;
            else
                Log::TraceErrorFormat(GameLogTag::Utils, "gm.xml:{0}: OpenGM is no number", data.Node.Line());
        }
    } catch (const Engine::Error& e) {
        Log::TraceError(GameLogTag::Utils, e.what());
    }
}

void VelkManager::ReadTesters(const std::string& loginIds) {
    const std::string own = LoginId();
    if (own.empty()) return;
    for (std::string_view id : Engine::Split(loginIds, ','))
        if (Engine::Trim(id) == own) IsOpenGM = true;
}

void VelkManager::CheckGm() {
    if (!_testerPanel) _testerPanel = Engine::Scenes::Current().FindObject("DebugPanel");
    if (_testerPanel) _testerPanel->SetActive(IsOpenGM);
}

}  // namespace Zadodir
