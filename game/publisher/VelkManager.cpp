#include "game/publisher/VelkManager.h"

#include "engine/app/Runtime.h"
#include "engine/assets/Asset.h"
#include "engine/assets/TextAsset.h"
#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "engine/platform/Json.h"
#include "engine/text/Text.h"
#include "framework/app/ProjectContext.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "framework/utils/Once.h"
#include "game/cloud/CloudController.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/configs/Configs.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/core/state/SavingWatch.h"
#include "game/kitchen/balance/DifficultyConfig.h"
#include "game/publisher/HouseAdverts.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"
#include "services/publisher/LocalPublisher.h"

namespace Zadodir {

using Engine::Json;
using Services::Publisher;
using Services::PublisherAccount;
using Services::PublisherUser;
using Tarvik::Log;

static constexpr float AutoSaveInterval = 180;
static constexpr float LongestSilence = 30;
static constexpr const char* EditorRecord = "GameEditorData";

VelkManager::VelkManager() = default;
VelkManager::~VelkManager() = default;

void VelkManager::Describe(Engine::Fields<VelkManager>& f) {
    f.Value("LoginIdText", &VelkManager::LoginIdText);
    f.Value("VersionText", &VelkManager::VersionText);
    f.Value("Tip", &VelkManager::Tip);
    f.Value("BottomHT", &VelkManager::BottomHT);
}

// ---- Start -----------------------------------------------------------------------------------------------

static std::map<std::string, int32_t> PackagedGiftCodes() {
    std::map<std::string, int32_t> codes;
    const auto file = Engine::Assets::Current().Find<Engine::TextAsset>("gift_codes");
    const Json list = file ? Json::Parse(file->Text(), "gift_codes") : Json::NewObject();
    for (const auto& [code, payId] : list.GetMembers()) codes[code] = static_cast<int32_t>(payId.AsInteger());
    return codes;
}

void VelkManager::Created() {
    ImmortalSingleton::Created();
    if (Instance().Get() != this) return;
    if (!Publisher::Exists()) {
        auto own = std::make_unique<Services::LocalPublisher>();
        _houseAdverts = std::make_unique<HouseAdverts>();
        own->Screen = _houseAdverts.get();
        own->AdLevels["game_win"] = 1;  // the other slots for interstitials stay closed
        own->GiftCodes = PackagedGiftCodes();
        own->Values = {{Difficulty::DifficultyConfig::SCKey_OpenLimit,
                        Difficulty::DifficultyConfig::DefaultRemoteCfgOpenLimit},
                       {Difficulty::DifficultyConfig::SCKey_Integral,
                        Difficulty::DifficultyConfig::DefaultRemoteCfgIntegral}};
        // On a computer, the player can't sign in to WeChat first.
        if (!Engine::Device::Current().IsHandheld())
            own->WeChat = Services::PublisherUser{.OpenId = "computer", .Nickname = "Computer"};
        _ownPublisher = std::move(own);
    }
    Publisher::Current().SetAddress(Configs::Current().PublisherAddress);
    Engine::Runtime::Current().Paused.Add({this, &VelkManager::OnPaused});
    if (Tip) Tip->Owner().SetActive(false);
    if (BottomHT) BottomHT->SetActive(false);
    for (const Engine::Ref<Engine::Text>& text : {LoginIdText, VersionText})
        if (text) text->Owner().SetActive(!GetChannel("partner"));
    LoadTesterSwitch();
    LoadTesters();
}

void VelkManager::Started() {
    Run(AutoSaveData());
    Engine::Scenes::Current().Load("EntryPoint");
}

Engine::Task VelkManager::AutoSaveData() {
    while (true) {
        co_await Engine::Seconds(AutoSaveInterval);
        if (GameState::HasInstance()) GameState::Instance().SaveAndUpload(true);
    }
}

void VelkManager::OnPaused(bool isPaused) {
    if (isPaused) SendStayTime(*this);
}

// ---- The game and its channel ----------------------------------------------------------------------------

std::string VelkManager::GetVersion() const {
    return Publisher::Current().Version();
}
std::string VelkManager::GetAppName() const {
    return Publisher::Current().AppName();
}
std::string VelkManager::GetAppId() const {
    return Publisher::Current().AppId();
}
std::string VelkManager::GetPid() const {
    return Publisher::Current().ProjectId();
}
bool VelkManager::GetChannel(std::string_view channel) const {
    return Publisher::Current().Channel() == channel;
}
bool VelkManager::GetAuthCertifyOpen() const {
    return Publisher::Current().IsCertificationOn();
}

void VelkManager::AuthCertify(const std::string& name, const std::string& cardId,
                              const CertificationCallback& callback) {
    static constexpr int32_t OldestMinor = 17;
    const auto onAnswer = [callback](int32_t result, const std::string& message, int32_t age) {
        callback(result, message, age);
        if (result == 0 && age <= OldestMinor) Publisher::Current().LimitPlayTimeOfMinor();
    };
    Publisher::Current().Certify(name, cardId, {this, onAnswer});
}

void VelkManager::SetShowIdAndVersion() {
    if (LoginIdText) LoginIdText->SetText(LoginId());
    if (VersionText) VersionText->SetText(GetVersion());
}

std::string VelkManager::LoadOrSaveData(const std::string& key,
                                        const std::optional<std::string>& value) const {
    Tarvik::IDeviceStorage& storage = Tarvik::ProjectContextResolver::DeviceStorage();
    if (value) storage.SetString(key, *value);
    return storage.GetString(key);
}

// ---- The player's account --------------------------------------------------------------------------------

// Returns an empty object if the text can't be read.
static Json Parse(const std::string& text) {
    try {
        return Json::Parse(text);
    } catch (const Engine::Error&) {
        Log::TraceError(GameLogTag::Login, "What the publisher has sent can't be read");
        return Json::NewObject();
    }
}

static Json PlayerOf(const std::string& reply) {
    const Json json = Parse(reply);
    const Json* body = json.Find("body");
    const Json* player = body ? body->Find("player") : nullptr;
    return player ? *player : Json::NewObject();
}

static std::string LoginIdOf(const std::string& reply) {
    const Json player = PlayerOf(reply);
    const Json* id = player.Find("loginId");
    if (!id || id->IsNull()) return {};
    return id->IsText() ? id->AsText() : id->ToText();
}

std::string VelkManager::LoginId() const {
    return LoadOrSaveData("LoginId");
}

bool VelkManager::WasLoggedIn() const {
    // `ShowLoginWindow` stays set after `LogOut`, which only clears `LoginId`.
    return !LoadOrSaveData("ShowLoginWindow").empty() && !LoginId().empty();
}

bool VelkManager::IsBoundToWeChat() const {
    return !LoadOrSaveData("IsWeiChatLogin").empty();
}

void VelkManager::SetLoginId(const std::string& loginId) {
    if (LoginId().empty()) Publisher::Current().SetLoginId(loginId);
    LoadOrSaveData("LoginId", loginId);
}

void VelkManager::LogOut() {
    LoadOrSaveData("LoginId", "");
}

void VelkManager::ShowLoginError(const char* text, std::string_view reason) {
    Log::TraceWarning(GameLogTag::Login, reason);
    try {
        if (SavingWatch::Instance().IsFailing())
            return CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::SavingFailed);
        if (!Engine::Device::Current().IsOnline())
            return CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::NetworkUnavailable);
        CommonWindowsHelper::ShowErrorWindow(
            ErrorWindowType::LoginError,
            LocaleController::Translate(std::string("Windows.ErrorWindow.") + text));
    } catch (const std::exception& failure) {
        // Must not escape: some callers still have to call their own callback.
        Log::TraceException(failure, true);
    }
}

// Returns a callback for the publisher's answer. If that doesn't come within `LongestSilence`, `answer` is
// called with a failure.
template <class T>
Engine::Callback<bool, const T&> VelkManager::WithinTime(std::function<void(bool, const T&)> answer) {
    auto once = Tarvik::Once(std::move(answer));
    auto giveUp = [once] { once(false, T()); };
    StartDelayedCall({this, giveUp}, LongestSilence, true);
    return {this, once};
}

void VelkManager::Login(bool isWeChat, const LoginCallback& callback) {
    const int attempt = ++_loginAttempts;
    if (!isWeChat) return Login({}, PublisherAccount::Guest, attempt, callback);
    auto onUser = [this, attempt, callback](bool done, const PublisherUser& user) {
        if (attempt != _loginAttempts) return;  // the player has started another attempt
        if (!done) return ShowLoginError("NoWeChatUser", "WeChat tells nothing of its user");
        if (user.OpenId.empty()) return ShowLoginError("NoWeChatId", "WeChat's user has no id");
        Login(user, PublisherAccount::WeChat, attempt, callback);
    };
    Publisher::Current().GetWeChatUser(WithinTime<PublisherUser>(onUser));
}

void VelkManager::Login(const PublisherUser& user, PublisherAccount type, int attempt,
                        const LoginCallback& callback) {
    auto onLogin = [this, type, attempt, callback](bool done, const std::string& reply) {
        if (attempt == _loginAttempts) OnLogin(done, reply, type == PublisherAccount::WeChat, callback);
    };
    Publisher::Current().Login(user, type, WithinTime<std::string>(onLogin));
}

bool VelkManager::OnLogin(bool done, const std::string& reply, bool isWeChat, const LoginCallback& callback) {
    const std::string loginId = done ? LoginIdOf(reply) : "";
    if (loginId.empty()) {
        ShowLoginError("LoginFailed", "The publisher's login has failed");
        return false;
    }
    callback(true, reply);
    SetLoginId(loginId);
    LoadOrSaveData("ShowLoginWindow", "1");
    if (isWeChat) LoadOrSaveData("IsWeiChatLogin", "1");
    SaveServerToLocal(reply);
    OnTjCustom(isWeChat ? "app_login_WeChat" : "app_login_default");
    return true;
}

// Once the player has started another attempt, nobody hears of this one any more.
void VelkManager::BindWxLogin(const LoginCallback& callback) {
    const int attempt = ++_loginAttempts;
    auto onUser = [this, attempt, callback](bool done, const PublisherUser& user) {
        if (attempt != _loginAttempts) return;
        if (done && !user.OpenId.empty()) return Bind(user, callback);
        if (done)
            ShowLoginError("NoWeChatOpenId", "WeChat's user has no id");
        else
            Log::TraceWarning(GameLogTag::Login, "WeChat tells nothing of its user");
        callback(false, "");
    };
    Publisher::Current().GetWeChatUser(WithinTime<PublisherUser>(onUser));
}

void VelkManager::Bind(const PublisherUser& user, const LoginCallback& callback) {
    const int attempt = _loginAttempts;
    if (LoginId().empty()) {
        auto onLogin = [this, attempt, user, callback](bool done, const std::string& reply) {
            if (attempt != _loginAttempts) return;
            if (OnLogin(done, reply, false, {}))
                Bind(user, callback);
            else
                callback(false, reply);
        };
        return Publisher::Current().Login({}, PublisherAccount::Guest, WithinTime<std::string>(onLogin));
    }
    auto onBound = [this, attempt, callback](bool done, const std::string& reply) {
        if (attempt == _loginAttempts) OnBound(done, reply, callback);
    };
    Publisher::Current().BindAccount(LoginId(), user, WithinTime<std::string>(onBound));
}

void VelkManager::OnBound(bool done, const std::string& reply, const LoginCallback& callback) {
    if (!done) {
        ShowLoginError("BindingFailed", "The account can't be bound to WeChat's user");
        return callback(false, reply);
    }
    callback(true, reply);
    const std::string loginId = LoginIdOf(reply);
    const bool isFirstDevice = loginId == LoginId();
    if (!loginId.empty()) SetLoginId(loginId);
    LoadOrSaveData("IsWeiChatLogin", "1");
    SaveServerToLocal(reply);
    if (!isFirstDevice || !GameState::HasInstance()) return;
    // Whoever is signed in with another account stays there, and the next devices join that profile.
    const CloudController& cloud = GameState::Instance().Get<CloudController>();
    if (cloud.IsAuthorizedLoggedIn()) GameSystemReport(cloud.UserId(), cloud.AnonymousId());
}

// ---- The publisher's record of the player ----------------------------------------------------------------

void VelkManager::GameSystemQuery(const Engine::Callback<>& callback) {
    auto onRecord = [this, callback](bool done, const std::string& reply) {
        if (done)
            SaveServerToLocal(reply);
        else
            Log::TraceWarning(GameLogTag::Login, "The publisher's record can't be fetched");
        callback();
    };
    Publisher::Current().QueryRecord(LoginId(), WithinTime<std::string>(onRecord));
}

void VelkManager::SaveServerToLocal(const std::string& reply) {
    const Json player = PlayerOf(reply);
    const Json* record = player.Find("itemList");
    if (!record || !record->IsObject() || record->GetMembers().empty()) return;  // such as for a new account
    if (!BrainCloudData.Restore(Configs::IsEditor() ? Parse(LoadOrSaveData(EditorRecord)) : *record)) return;
    if (GameState::HasInstance())
        GameState::Instance().Get<CloudController>().ReLogin(BrainCloudData.ProfileId,
                                                             BrainCloudData.AnonymousId);
}

void VelkManager::GameSystemReport() {
    Upload(LoginId());
}

void VelkManager::GameSystemReport(const std::string& profileId, const std::string& anonymousId) {
    BrainCloudData.ProfileId = profileId;
    BrainCloudData.AnonymousId = anonymousId;
    if (IsEnterGame) GameSystemReport();
}

void VelkManager::ResetGame(const std::string& loginId) {
    BrainCloudData = {};
    Upload(loginId);
}

void VelkManager::Upload(const std::string& loginId) {
    if (Configs::IsEditor()) {
        LoadOrSaveData(EditorRecord, BrainCloudData.ToJson());
        return;
    }
    if (loginId.empty()) return;  // without an id, all players would share this record
    auto onReport = [](bool done, const std::string& /*reply*/) {
        if (!done) Log::TraceWarning(GameLogTag::Login, "The publisher's record can't be uploaded");
    };
    Publisher::Current().ReportRecord(loginId, BrainCloudData.ToJson(), {this, onReport});
}

}  // namespace Zadodir
