#include "game/tools/debug/GlobalDebugOptions.h"

#include "engine/app/Runtime.h"
#include "engine/core/Random.h"
#include "engine/platform/Device.h"
#include "framework/app/AppDetect.h"
#include "framework/logger/Log.h"
#include "framework/logger/LogUtility.h"
#include "framework/storage/CredentialStorage.h"
#include "framework/utils/WrapperException.h"
#include "game/ads/AdvertisementController.h"
#include "game/ads/AdvertisementProviders.h"
#include "game/analytics/CustomCrashlyticsLogger.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/login/SignInAdapters.h"
#include "game/core/player/GeoInformationController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/balance/AutobalanceController.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/blog/BlogTasksSubManager.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/inbox/InboxController.h"
#include "game/meta/notifications/NotificationsController.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/SpecialOffersController.h"
#include "game/publisher/PayBridgeManager.h"
#include "game/tools/Cheats.h"
#include "game/tools/debug/DebugOptionsPanel.h"
#include "game/tutorial/TutorialView.h"
#include "game/tutorial/TutorialsController.h"
#include "game/tutorial/TutorialsManager.h"

namespace Zadodir {

using Engine::DateTime;
using Engine::Ref;
using Tarvik::CredentialStorage;
using Tarvik::Log;
using Tarvik::LogTag;
using Tarvik::LogType;
using Tarvik::LogUtility;
using Tarvik::TimeDelta;
constexpr auto Button = &DebugOption::Button;

static std::unique_ptr<GlobalDebugOptions> Present;

void GlobalDebugOptions::OnStartup() {
    if (Present) return;
    Present = std::make_unique<GlobalDebugOptions>();
    Engine::Runtime::Current().AtEnd([] { Present.reset(); });
    DebugOptionsPanel& panel = DebugOptionsPanel::Instance();
    panel.Add(*Present);
    Present->PropertyChanged.Add({&panel, &DebugOptionsPanel::Refresh});
}

GlobalDebugOptions& GlobalDebugOptions::Current() {
    OnStartup();
    return *Present;
}

template <class T>
static T& Get() {
    return GameState::Instance().Get<T>();
}
static LoadingService& Loading() {
    return BrothwickContext::Instance().LoadingService();
}

// ---- Time --------------------------------------------------------------------------------------------

static std::string LongDate(DateTime time) {
    static constexpr const char* Days[] = {"Monday", "Tuesday",  "Wednesday", "Thursday",
                                           "Friday", "Saturday", "Sunday"};
    static constexpr const char* Months[] = {"January",   "February", "March",    "April",
                                             "May",       "June",     "July",     "August",
                                             "September", "October",  "November", "December"};
    const auto day = (time - DateTime()) / Engine::TicksPerDay % 7;  // DateTime() was a Monday
    const int month = std::stoi(time.ToText("MM"));
    return Engine::Format("{0}, {1} {2} {3}", Days[day], time.ToText("d"), Months[month - 1],
                          time.ToText("yyyy"));
}
static std::string LongTime(DateTime time) {
    return time.ToText("HH:mm:ss");
}

void GlobalDebugOptions::AddTimeOffset(int32_t seconds) {
    TimeController& clock = Get<TimeController>();
    clock.SetTimeCheatOffsetInSeconds(clock.TimeCheatOffsetInSeconds() + seconds);
    for (const char* member : {"Date", "Time", "LastSavedDate", "LastSavedTime"}) OnPropertyChanged(member);
}

IDebugOptions::List GlobalDebugOptions::Clock() {
    const auto shift = [this](int32_t seconds) { return [this, seconds] { AddTimeOffset(seconds); }; };
    const auto reset = [this] { AddTimeOffset(-Get<TimeController>().TimeCheatOffsetInSeconds()); };
    return {
        DebugOption::Value("Date", "时间", "日期: ", "Date",
                           [] { return LongDate(Get<TimeController>().InterpolatedTime()); }),
        DebugOption::Value("Time", "时间", "当前时间: ", "Time",
                           [] { return LongTime(Get<TimeController>().InterpolatedTime()); }),
        DebugOption::Value("LastSavedDate", "时间", "上次保存日期: ", "Date of the last save",
                           [] { return LongDate(Get<TimeController>().LastSavedTime()); }),
        DebugOption::Value("LastSavedTime", "时间", "上次保存时间: ", "Time of the last save",
                           [] { return LongTime(Get<TimeController>().LastSavedTime()); }),
        DebugOption::Value("TimeCheatOffset", "时间", "作弊", "Seconds gained",
                           [] { return Get<TimeController>().TimeCheatOffsetInSeconds(); }),
        Button("ResetTimeOffset", "Time", "Reset Cheat Offset", "", reset),
        Button("AddMinuteTimeOffset", "时间", "+1 分钟", "A minute on", shift(60)),
        Button("AddHourTimeOffset", "时间", "+1 小时", "An hour on", shift(3600)),
        Button("AddDayTimeOffset", "时间", "+1 天", "A day on", shift(86400)),
        Button("SubDayTimeOffset", "时间", "-1 天", "A day back", shift(-86400)),
        Button("SubHourTimeOffset", "时间", "-1 小时", "An hour back", shift(-3600)),
    };
}

// ---- The player and the game -------------------------------------------------------------------------

static float CurrentDifficulty() {
    const Ref<BaseLevelManager> levels = BaseLevelManager::Instance();
    if (!levels) return 0;
    // In a kitchen, the present attempt is already counted.
    const int32_t addAttempt = levels.As<KitchenLevelManager>() ? 0 : 1;
    const auto result =
        Get<AutobalanceController>().GetDifficultyForLevel(levels->CurrentLevelId, addAttempt);
    return result && !std::isnan(result->Difficulty) ? result->Difficulty : 0;
}

static std::string ActiveTutorial() {
    const Ref<TutorialsManager> tutorials = TutorialsManager::Instance();
    const Ref<BaseTutorialHandler> handler = tutorials ? tutorials->ActiveTutorialHandler() : nullptr;
    return handler ? handler->TutorialName() : "";
}
static bool IsTutorialViewActive() {
    const Ref<TutorialView> view = TutorialsManager::Instance() ? TutorialsManager::TutorialView() : nullptr;
    return view && view->Owner().IsActive();
}

static std::string Network() {
    static constexpr const char* Names[] = {"None", "CarrierData", "LocalNetwork"};
    return Names[static_cast<int>(Engine::Device::Current().GetReachability())];
}

static void ResetProgress(bool complete) {
    GameState::Instance().ResetGame(complete);
    Loading().GoEntryPoint(false);
}

IDebugOptions::List GlobalDebugOptions::Play() {
    const auto setCountry = [](const std::string& code) {
        Get<GeoInformationController>().Cheat_SetUserCountryCode(code);
    };
    const auto isPayTest = [] {
        return PayBridgeManager::Instance() && PayBridgeManager::Instance()->TestPay;
    };
    const auto setPayTest = [](bool on) {
        if (const Ref<PayBridgeManager> payments = PayBridgeManager::Instance()) payments->TestPay = on;
    };
    const auto setEnergy = [](int32_t amount) {
        Cheats::ChangeEnergy(amount - Get<EnergyController>().EnergyAmount());
    };
    return {
        DebugOption::Value(
            "OverrideCountryCode", "地理信息", "地区代码", "Country code",
            [] { return Get<GeoInformationController>().UserCountryCode(); }, setCountry),
        DebugOption::Value(
            "IsTutorialsEnabled", "引导", "开启", "Tutorials on",
            [] { return Get<TutorialsController>().Enabled(); }, &Cheats::SetTutorialsEnabled),
        DebugOption::Value("IsActiveTutorial", "引导", "引导中:", "The one that runs", &ActiveTutorial),
        DebugOption::Value("IsActiveTutorialView", "Tutorials", "引导浏览:", "Shown", &IsTutorialViewActive),
        DebugOption::Value("IsPayTest", "支付", "支付测试开关", "Everything costs a fen", isPayTest,
                           setPayTest),
        DebugOption::Value("IsLoggedIn", "授权", "登陆方式: ", "Signed in",
                           [] { return Get<CloudController>().IsAuthorizedLoggedIn(); }),
        DebugOption::Value("NetworkReachability", "网络", "网络状况: ", "Network", &Network),
        DebugOption::Value(
            "Amount", "能量", "能量数量", "Energy", [] { return Get<EnergyController>().EnergyAmount(); },
            setEnergy),
        DebugOption::Value("MaxEnergyAmount", "能量", "最大值", "The most that comes back",
                           [] { return Get<EnergyController>().MaxEnergy(); }),
        DebugOption::Value("CurrentDifficulty", "Autobalance", "", "", &CurrentDifficulty),
        Button("RestartGame", "设置", "重启游戏", "Restart the game", [] { Loading().GoEntryPoint(false); }),
        Button("ResetLocalProgress", "设置", "重置本地进度", "Begin anew on this device",
               [] { ResetProgress(false); }),
        Button("ResetAllProgress", "设置", "重置所有进度", "Begin anew everywhere",
               [] { ResetProgress(true); }),
        Button("UnlockAllBoosters", "作弊", "解锁所有道具", "Unlock all boosters",
               [] { Get<BoostersController>().UnlockAllBoosters(); }),
        Button("TryReceiveMail", "Mail", "", "", [] { Get<InboxController>().ReceiveMail(); }),
        Button("TestNotifications", "Notifications", "", "",
               [] { Get<NotificationsController>().Cheat_ScheduleTestNotifications(); }),
        Button("AddEndlessEnergy", "能量", "无限能量+1分钟", "A minute without end",
               [] { Get<EnergyController>().AddEndlessEnergy(TimeDelta::FromMin(1)); }),
        Button("CompleteAllEndlessEnergy", "能量", "结束无限能量", "End that",
               [] { Get<EnergyController>().CompleteEndlessEnergy(); }),
        Button("LoseAllEnergy", "能量", "清除所有能量", "No energy",
               [] { Cheats::ChangeEnergy(-Get<EnergyController>().EnergyAmount()); }),
    };
}

// ---- Adverts -----------------------------------------------------------------------------------------

// Returns a function that asks one of the two providers in the active ProviderWrapper whether an advert is
// ready. Without an active ProviderWrapper, the answer is false.
using ProviderWrapper = AdSystemAdvertisementProviderWrapper;
static std::function<bool()> AskProvider(const IAdvertisementProvider& (ProviderWrapper::*which)() const,
                                         bool (IAdvertisementProvider::*isReady)() const) {
    return [which, isReady] {
        const auto* both =
            dynamic_cast<const ProviderWrapper*>(Get<AdvertisementController>().ActiveProvider());
        return both && ((both->*which)().*isReady)();
    };
}

IDebugOptions::List GlobalDebugOptions::Adverts() {
    constexpr auto House = &ProviderWrapper::AdSystemProvider, Network = &ProviderWrapper::ThirdPartyProvider;
    constexpr auto HasInterstitial = &IAdvertisementProvider::IsInterstitialReady,
                   HasVideo = &IAdvertisementProvider::IsRewardedVideoAvailable;
    const auto useMock = [this](bool on) {
        _useMockAdProvider = on;
        Get<AdvertisementController>().Cheat_SelectAdProvider(on);
    };
    constexpr const char* Category = "Advertisement";
    const auto setTestMode = [](bool on) { Get<AdvertisementController>().InterstitialsTestMode = on; };
    const auto provider = [] {
        const IAdvertisementProvider* present = Get<AdvertisementController>().ActiveProvider();
        return present ? Tarvik::ShortTypeName(typeid(*present)) : std::string();
    };
    return {
        DebugOption::Value(
            "InterstitialsTestMode", Category, "", "",
            [] { return Get<AdvertisementController>().InterstitialsTestMode; }, setTestMode),
        DebugOption::Value(
            "UseMockAdProvider", Category, "Show Mock Ads", "", [this] { return _useMockAdProvider; },
            useMock),
        DebugOption::Value("AdvertisementAvailable", Category, "Available", "",
                           [] { return Get<AdvertisementController>().AdvertisementAvailable(); }),
        DebugOption::Value("AdvertisementIsProviderInitialized", Category, "IsProviderInitialized", "",
                           [] { return Get<AdvertisementController>().IsProviderInitialized(); }),
        DebugOption::Value("AdvertisementIsLoadInterstitialCalled", Category, "IsLoadInterstitialCalled", "",
                           [] { return Get<AdvertisementController>().IsLoadInterstitialCalled; }),
        DebugOption::Value("AdvertisementAdSystemEnabled", Category, "AdSystem_Enabled", "",
                           [] { return Get<AdvertisementController>().IsAdSystemEnabled(); }),
        DebugOption::Value("AdvertisementIsInterstitialReady", Category, "IsInterstitialReady", "",
                           [] { return Get<AdvertisementController>().IsInterstitialReady(); }),
        DebugOption::Value("AdvertisementIsInterstitialReadyAdSystem", Category,
                           "IsInterstitialReady_AdSystem", "", AskProvider(House, HasInterstitial)),
        DebugOption::Value("AdvertisementIsInterstitialReadyIronSource", Category,
                           "IsInterstitialReady_ThirdParty", "", AskProvider(Network, HasInterstitial)),
        DebugOption::Value("AdvertisementIsRewardedVideosAvailable", Category, "IsRewardedVideosAvailable",
                           "", [] { return Get<AdvertisementController>().IsRewardedVideosAvailable(); }),
        DebugOption::Value("AdvertisementIsRewardedVideosAvailableAdSystem", Category,
                           "IsRewardedVideosAvailable_AdSystem", "", AskProvider(House, HasVideo)),
        DebugOption::Value("AdvertisementIsRewardedVideosAvailableIronSource", Category,
                           "IsRewardedVideosAvailable_ThirdParty", "", AskProvider(Network, HasVideo)),
        DebugOption::Value("AdvertisementProvider", Category, "Provider", "", provider),
    };
}

// ---- The blog ----------------------------------------------------------------------------------------

static Ref<BlogProgressSubManager> BlogProgress() {
    const Ref<BlogManager> blog = BlogManager::Instance();
    return blog ? blog->ProgressManager() : nullptr;
}
static Ref<BlogTasksSubManager> BlogTasks() {
    const Ref<BlogManager> blog = BlogManager::Instance();
    return blog ? blog->TasksManager() : nullptr;
}

static int32_t BlogXp() {
    const Ref<BlogProgressSubManager> blog = BlogProgress();
    float from = 0, to = 0;
    return blog ? static_cast<int32_t>(blog->GetFullBlogXpCount(blog->CurrentLevelId(), from, to)) : 0;
}
void GlobalDebugOptions::ChangeBlogXp(float xp) {
    if (!BlogProgress()) return;
    BlogProgress()->AddBlogXp(xp);
    OnPropertyChanged("BlogXp");
}

static void CompleteRandomTask(const BlogTasksSubManager::Tasks& (BlogTasksSubManager::*ofKind)() const) {
    const Ref<BlogTasksSubManager> blog = BlogTasks();
    if (!blog) return;
    BlogTasksSubManager::Tasks open = (blog.Get()->*ofKind)();
    std::erase_if(open, [](const auto& task) { return !task || task->Progress >= task->MaxProgress; });
    if (open.empty()) return;
    const auto& task = open[Engine::Random::Current().Int(0, static_cast<int32_t>(open.size()))];
    blog->AddTaskProgress(task->TaskType, task->Target, task->MaxProgress);
}

IDebugOptions::List GlobalDebugOptions::Blog() {
    constexpr const char* Category = "Mirvette's Blog";
    const auto change = [this](float xp) { return [this, xp] { ChangeBlogXp(xp); }; };
    const auto reset = [this] {
        if (!BlogProgress()) return;
        BlogProgress()->Cheat_ResetBlogProgress();
        OnPropertyChanged("BlogXp");
    };
    const auto regenerate = [] {
        if (BlogTasks()) BlogTasks()->Cheat_RegenerateAllTasks();
    };
    const auto resetTasks = [] {
        if (BlogTasks()) BlogTasks()->Cheat_ResetTasksProgress();
    };
    return {
        DebugOption::Value("BlogXp", Category, "", "", &BlogXp),
        Button("Add1BlogXp", Category, "+1 BlogXp", "", change(1)),
        Button("Minus1BlogXp", Category, "-1 BlogXp", "", change(-1)),
        Button("Add10BlogXp", Category, "+10 BlogXp", "", change(10)),
        Button("Minus10BlogXp", Category, "-10 BlogXp", "", change(-10)),
        Button("Add25BlogXp", Category, "+25 BlogXp", "", change(25)),
        Button("Minus25BlogXp", Category, "-25 BlogXp", "", change(-25)),
        Button("ResetBlogProgress", Category, "", "", reset),
        Button("RegenerateAllTasks", Category, "", "", regenerate),
        Button("ResetTasksProgress", Category, "", "", resetTasks),
        Button("CompleteRandomDailyTask", Category, "Complete Random Daily Task", "",
               [] { CompleteRandomTask(&BlogTasksSubManager::ActiveDailyTasks); }),
        Button("CompleteRandomWeeklyTask", Category, "Complete Random Weekly Task", "",
               [] { CompleteRandomTask(&BlogTasksSubManager::ActiveWeeklyTasks); }),
    };
}

// ---- Logs and reports --------------------------------------------------------------------------------

static void UseLog(const std::vector<int32_t>& tags, const std::vector<LogType>& types) {
    LogUtility::UseTags({tags.begin(), tags.end()});
    LogUtility::UseTypes({types.begin(), types.end()});
}

static void LogAppDetectStatus() {
    for (const std::string& id : Tarvik::AppDetect::AvailableAppIds())
        Log::TraceFormat(LogTag::Common, "{0} : {1}", id, Tarvik::AppDetect::IsAppInstalled(id));
}

static void LogPurchasesStatus() {
    std::string report = "Purchases and offers status:\n";
    const SpecialOffersController& offers = Get<SpecialOffersController>();
    const SpecialOffersController::Offers active = offers.GetActiveSpecialOffers();
    if (!active.empty()) report += "Active offers:\n";
    for (const SharedOffer& offer : active)
        report += offer->Name + (offers.GetSpecialOfferShowDate(offer) == DateTime() ? "" : ": shown") + "\n";
    report += "\n";
    const PurchasesController& purchases = Get<PurchasesController>();
    std::string segments;
    for (const UserSegmentInfo* segment : purchases.GetActiveUserSegments())
        segments += (segments.empty() ? "Segments: " : ", ") + segment->Name;
    if (!segments.empty()) report += segments + "\n";
    report += "\n";
    if (const TierInfo* tier = purchases.GetCurrentPlayerTier(0))
        report += Engine::Format("Tier: {0}({1}, {2})", tier->Index, tier->MinPrice, tier->MaxPrice) + "\n";
    Log::Trace(LogTag::IAP, report);
}

IDebugOptions::List GlobalDebugOptions::Logs() {
    constexpr const char* Category = "Log Settings";
    const auto all = [] { UseLog(LogUtility::GetAllTags(), LogUtility::GetAllTypes()); };
    const auto cloud = [] { UseLog({LogTag::BrainCloud}, LogUtility::GetAllTypes()); };
    const auto errors = [] {
        UseLog(LogUtility::GetAllTags(),
               {LogType::Warning, LogType::Error, LogType::Exception, LogType::Assert});
    };
    const auto nonFatal = [] { Log::TraceException(Engine::Error("Test Non-fatal exception"), true); };
    return {
        Button("LogAll", Category, "", "", all),
        Button("LogAllBraincloud", Category, "", "", cloud),
        Button("LogOnlyErrors", Category, "", "", errors),
        Button("ForceCrash", Category, "", "", &CustomCrashlyticsHelper::ForceCrash),
        Button("LogNonFatal", Category, "", "", nonFatal),
        Button("LogAppDetectStatus", "App Detect", "Log app detect status", "", &LogAppDetectStatus),
        Button("LogPurchasesStatus", "Purchases and offers", "Log status", "", &LogPurchasesStatus),
    };
}

// ---- The cloud ---------------------------------------------------------------------------------------

// Damages the saved token for the login with Apple.
static void SpoilAppleToken() {
    constexpr size_t End = 4;
    std::string token = CredentialStorage::GetString(AppleAdapter::IdentityTokenIdKey);
    if (token.size() < End) return;
    CredentialStorage::SetString(AppleAdapter::IdentityTokenIdKey, token.insert(token.size() - End, "fake"));
}

static void LogIdentities() {
    const auto log = [](const Engine::Json& identities) {
        for (const auto& [kind, value] : identities.GetMembers())
            Log::TraceFormat(LogTag::BrainCloud, "{0} : {1}", kind,
                             value.IsText() ? value.AsText() : value.ToText());
    };
    BrainCloudExtensions::GetIdentities().Then(log);
}

IDebugOptions::List GlobalDebugOptions::Cloud() {
    constexpr const char* Category = "BrainCloud";
    const auto logIn = [](const char* kind) {
        return [kind] { Get<CloudController>().Debug_PerformLogin(kind); };
    };
    return {
        Button("TryReconnectFb", Category, "Try Reconnect FB", "", logIn("facebook")),
        Button("TryReconnectGoogle", Category, "Try Reconnect Google", "", logIn("google")),
        Button("TryReconnectApple", Category, "Try Reconnect Apple", "", logIn("apple")),
        Button("TryAppleQuickLogin", Category, "", "", [] {}),
        Button("AppleSetupFakeToken", Category, "Apple Setup fake token", "", &SpoilAppleToken),
        Button("ForceSaveAndUpload", Category, "Force save and Upload", "",
               [] { GameState::Instance().SaveAndUpload(true); }),
        Button("GetIdentities", Category, "Get Identities", "", &LogIdentities),
        Button("ShowColliders", "Profiling", "Show Colliders", "",
               [this] { _collidersVisualizer.ToggleCollidersVisibility(); }),
        Button("OpenEmptyScene", "Profiling", "Open Empty Scene", "",
               [] { Loading().LoadScene("EmptyScene"); }),
    };
}

IDebugOptions::List GlobalDebugOptions::Options() {
    return Together({Clock(), Play(), Blog(), Adverts(), Cloud(), Logs()});
}

}  // namespace Zadodir
