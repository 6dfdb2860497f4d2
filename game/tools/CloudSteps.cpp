#include "game/tools/CloudSteps.h"

#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
#include "framework/utils/TimeDelta.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/core/configs/Configs.h"
#include "game/core/time/TimeController.h"
#include "game/tools/StepWords.h"
#include "services/cloud/LocalCloud.h"
#include "services/publisher/LocalPublisher.h"
#include "services/signin/LocalSignIn.h"

namespace Zadodir {

using Services::CloudMood;

static Services::LocalCloud& Cloud() {
    return StandInFor<Services::LocalCloud>(BrainCloudWrapperHolder::Instance());
}

// ---- Answers of the cloud ----------------------------------------------------------------------------

static CloudMood& MoodOf(const std::string& service) {
    if (service == "all") return Cloud().Mood;
    const auto isIt = [&](const Services::CloudOperation& each) { return each.Service == service; };
    if (std::ranges::none_of(Services::CloudOperations(), isIt))
        throw Engine::Error("the cloud has no " + service);
    return Cloud().Moods.try_emplace(service, Cloud().Mood).first->second;
}

static void SetMood(const Words& words) {
    MoodOf(words[0]).Answers = ReadName<Services::CloudAnswers>(words[1], "the cloud can't be ");
}
static void LetFail(const Words& words) {
    CloudMood& mood = MoodOf(words[0]);
    mood.Answers = Services::CloudAnswers::Failing;
    mood.Status = ReadNumber(words[1]);
    mood.Code = ReadNumber(words[2]);
}
static void Delay(const Words& words) {
    MoodOf(words[0]).Delay = ReadNumber<float>(words[1]);
}
static void Repeat(const Words& words) {
    MoodOf(words[0]).Count = ReadNumber(words[1]);
}

// ---- Other accounts ----------------------------------------------------------------------------------

static void SignInAtWeChat(const Words& words) {
    auto& publisher = StandInFor<Services::LocalPublisher>(Services::Publisher::Current());
    publisher.WeChat = Services::PublisherUser{.OpenId = words[0], .Nickname = words[0]};
    if (words[0] == "nobody") publisher.WeChat.reset();
}
static void SetAccount(const Words& words) {
    const auto kind = ReadName<Services::SignInKind>(words[0], "there is no sign-in with ");
    auto& service = Services::Provided<Services::SignIn, Services::LocalSignIn>();
    StandInFor<Services::LocalSignIn>(service).Users[kind] = words[1] == "nobody" ? "" : words[1];
}

static void SetPlatform(const Words& words) {
    Engine::Device::Current().Platform = ReadName<Engine::DevicePlatform>(words[0], "there is no platform ");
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

// Advances the device's clock, too, which reminders follow.
static void Sleep(const Words& words) {
    const Tarvik::TimeDelta time = ReadTime(words[0]);
    Engine::Clock::Current().SetUtc(Engine::Clock::Current().UtcTicks() + time.Span);
    PassTime(time.Sec());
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
