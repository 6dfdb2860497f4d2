#include "game/tools/CloudSteps.h"

#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/utils/TimeDelta.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "services/cloud/LocalCloud.h"
#include "services/publisher/LocalPublisher.h"
#include "services/signin/LocalSignIn.h"

namespace Zadodir {

using Words = std::vector<std::string>;
using Services::CloudMood;

template <class Own>
static Own& OwnOf(auto& service) {
    if (Own* own = dynamic_cast<Own*>(&service)) return *own;
    throw Engine::Error("the game runs with a real service");
}
static Services::LocalCloud& Cloud() {
    return OwnOf<Services::LocalCloud>(BrainCloudWrapperHolder::Instance());
}

// ---- The cloud's moods -------------------------------------------------------------------------------

static CloudMood& MoodOf(const std::string& service) {
    if (service == "all") return Cloud().Mood;
    const auto isIt = [&](const Services::CloudOperation& each) { return each.Service == service; };
    if (std::ranges::none_of(Services::CloudOperations(), isIt))
        throw Engine::Error("the cloud has no " + service);
    return Cloud().Moods.try_emplace(service, Cloud().Mood).first->second;
}

static double ReadNumber(const std::string& word) {
    double number = 0;
    if (!Engine::TryParse(word, number)) throw Engine::Error("\"" + word + "\" is no number");
    return number;
}

static void SetMood(const Words& words) {
    const auto answers = Engine::TableOf<Services::CloudAnswers>().Read(words[1]);
    if (!answers) throw Engine::Error("the cloud can't be " + words[1]);
    MoodOf(words[0]).Answers = static_cast<Services::CloudAnswers>(*answers);
}
static void LetFail(const Words& words) {
    CloudMood& mood = MoodOf(words[0]);
    mood.Answers = Services::CloudAnswers::Failing;
    mood.Status = static_cast<int32_t>(ReadNumber(words[1]));
    mood.Code = static_cast<int32_t>(ReadNumber(words[2]));
}
static void Delay(const Words& words) {
    MoodOf(words[0]).Delay = static_cast<float>(ReadNumber(words[1]));
}
static void Repeat(const Words& words) {
    MoodOf(words[0]).Count = static_cast<int32_t>(ReadNumber(words[1]));
}

// ---- Accounts elsewhere ------------------------------------------------------------------------------

static void SignInAtWeChat(const Words& words) {
    auto& publisher = OwnOf<Services::LocalPublisher>(Services::Publisher::Current());
    publisher.WeChat = Services::PublisherUser{.OpenId = words[0], .Nickname = words[0]};
    if (words[0] == "nobody") publisher.WeChat.reset();
}
static void SetAccount(const Words& words) {
    const auto kind = Engine::TableOf<Services::SignInKind>().Read(words[0]);
    if (!kind) throw Engine::Error("there is no sign-in with " + words[0]);
    auto& service = Services::Provided<Services::SignIn, Services::LocalSignIn>();
    OwnOf<Services::LocalSignIn>(service).Users[static_cast<Services::SignInKind>(*kind)] =
        words[1] == "nobody" ? "" : words[1];
}

static void SetPlatform(const Words& words) {
    const auto platform = Engine::TableOf<Engine::DevicePlatform>().Read(words[0]);
    if (!platform) throw Engine::Error("there is no platform " + words[0]);
    Engine::Device::Current().Platform = static_cast<Engine::DevicePlatform>(*platform);
}

// ---- Time --------------------------------------------------------------------------------------------

static Tarvik::TimeDelta ReadTime(const std::string& word) {
    Tarvik::TimeDelta time;
    if (!Tarvik::TimeDelta::TryParse(word, time)) throw Engine::Error("\"" + word + "\" is no time");
    return time;
}

static void PassInGame(double seconds) {
    TimeController& time = GameState::Instance().Get<TimeController>();
    if (Configs::Current().EnableCloud)
        time.PassServerTime(seconds);
    else
        time.AddSeconds(static_cast<int>(seconds));
}

void PassTime(double seconds) {
    if (Configs::Current().EnableCloud) Cloud().PassTime(seconds);
    PassInGame(seconds);
}

// On the device's clock, by which reminders go, and the cloud's with it.
static void Sleep(const Words& words) {
    const Tarvik::TimeDelta time = ReadTime(words[0]);
    Engine::Clock::Current().SetUtc(Engine::Clock::Current().UtcTicks() + time.Span);
    PassInGame(time.Sec());
}

std::vector<Engine::ScenarioStep> CloudSteps() {
    return {{"cloud", 2, &SetMood},
            {"cloud_fails", 3, &LetFail},
            {"cloud_delay", 2, &Delay},
            {"cloud_repeats", 2, &Repeat},
            {"wechat", 1, &SignInAtWeChat},
            {"account", 2, &SetAccount},
            {"platform", 1, &SetPlatform},
            {"pass", 1, [](const Words& words) { PassTime(ReadTime(words[0]).Sec()); }},
            {"sleep", 1, &Sleep}};
}

}  // namespace Zadodir
