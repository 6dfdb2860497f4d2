// Base of the built-in stand-ins of outside services. Their answers come late, not at all or several times when a test says
// so, and their records lie in the player's folder.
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
    // Calls `answer` after `Delay`, and never inside this call, as outside services do.
    void Later(const std::function<void()>& answer);

    // Makes an id that no other device makes, for things that other devices get to see.
    static std::string MakeId(const std::string& kind, int64_t number);

    // An empty object when there is no readable file; a damaged one is logged.
    static Engine::Json ReadOwnFile(const std::string& name);
    // Hands the file's content to `take`. If `take` throws, the failure is logged, and the rest of the
    // content is left out.
    static void TakeOwnFile(const std::string& name, const std::function<void(Engine::Json& content)>& take);
    static void WriteOwnFile(const std::string& name, const Engine::Json& content);
};

}  // namespace Services
