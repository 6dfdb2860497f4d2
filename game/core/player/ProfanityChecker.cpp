#include "game/core/player/ProfanityChecker.h"

#include "engine/platform/Json.h"
#include "engine/time/Task.h"
#include "framework/logger/Log.h"
#include "game/cloud/ApiCallRunner.h"

namespace Zadodir {

// ---- BraincloudProfanityChecker ----------------------------------------------------------------------

void BraincloudProfanityChecker::Setup(const std::string& userLanguage) {
    _languages = userLanguage.empty() || userLanguage == "en" ? "en" : "en," + userLanguage;
}

static bool IsClean(const std::string& json) try {
    const Engine::Json reply = Engine::Json::Parse(json, "the cloud's answer");
    const Engine::Json* data = reply.Find("data");
    if (!data) return false;
    const Engine::Json* found = data->Find("foundCount");
    return !found || found->AsInteger() == 0;
} catch (const std::exception&) {
    Tarvik::Log::TraceError(Tarvik::LogTag::BrainCloud,
                            "BraincloudProfanityChecker: Success callback, but failed to parse JSON object");
    return false;
}

void BraincloudProfanityChecker::CheckString(const std::string& str, const Answer& checkCallback) {
    BrainCloudWrapperHolder::Instance().Call(
        "BrainCloudProfanity", "ProfanityCheck",
        {{"text", str},
         {"languages", _languages},
         {"flagEmail", true},
         {"flagPhone", true},
         {"flagUrls", true}},
        [checkCallback](const std::string& json) { checkCallback(IsClean(json)); },
        [checkCallback](int32_t, int32_t, const std::string&) { checkCallback(false); });
}

// ---- FakeProfanityChecker ----------------------------------------------------------------------------

void FakeProfanityChecker::CheckString(const std::string& str, const Answer& checkCallback) {
    static constexpr float Delay = 1;
    const auto has = [&](std::string_view word) { return str.find(word) != str.npos; };
    const bool isClean = !has("хуй") && !has("fuck");
    Engine::Tasks::Current().CallAfter(this, Delay, {this, [=] { checkCallback(isClean); }});
}

}  // namespace Zadodir
