// Base class of stand-ins for outside services. Tests can delay, repeat or suppress their answers.
#pragma once

#include <functional>
#include <string>

#include "engine/core/Referable.h"
#include "engine/platform/Json.h"
#include "framework/app/SingleInstance.h"

namespace Services {

template <class Service, class Own>
Service& Provided() {
    return Service::Exists() ? Service::Current() : Tarvik::SingleInstance<Own>::Instance();
}

class StandIn : public Engine::Referable {
public:
    enum class Mood { Fine, Failing, Silent };
    Mood Answers = Mood::Fine;
    float Delay = 0;          // seconds until an answer
    int32_t AnswerCount = 1;  // how many times each answer arrives

protected:
    // Calls `answer` after this call has returned, as `Answers`, `Delay` and `AnswerCount` say.
    void Later(const std::function<void()>& answer);

    // Returns an id that no other device makes.
    static std::string MakeId(const std::string& kind, int64_t number);

    // Returns an empty object if the file is missing or damaged.
    static Engine::Json ReadOwnFile(const std::string& name);
    // Passes the file's content to `take`. An Engine::Error that `take` throws is logged.
    static void TakeOwnFile(const std::string& name, const std::function<void(Engine::Json& content)>& take);
    static void WriteOwnFile(const std::string& name, const Engine::Json& content);
};

}  // namespace Services
