// What the built-in stand-ins of outside services have in common: their answers come late, not at all or several times
// when a test says so, and what they keep lies in the player's folder.
#pragma once

#include <functional>
#include <string>

#include "engine/core/Referable.h"
#include "engine/platform/Json.h"
#include "framework/app/SingleInstance.h"

namespace Services {

// Whoever offers a service, and its stand-in where nobody does.
template <class Service, class Own>
Service& Provided() {
    return Service::Exists() ? Service::Current() : Tarvik::SingleInstance<Own>::Instance();
}

class StandIn : public Engine::Referable {
public:
    enum class Mood { Fine, Failing, Silent };
    Mood Answers = Mood::Fine;
    float Delay = 0;          // seconds until an answer
    int32_t AnswerCount = 1;  // how often each one comes

protected:
    // Never inside the call itself: nobody may count on that.
    void Later(const std::function<void()>& answer);

    // Of something that will be known by it elsewhere, too: no other device makes the same.
    static std::string MakeId(const std::string& kind, int64_t number);

    // An empty object when there is none that can be read, which is then told.
    static Engine::Json ReadOwnFile(const std::string& name);
    // Hands it over. What `take` can't make use of is told, and left out.
    static void TakeOwnFile(const std::string& name, const std::function<void(Engine::Json& content)>& take);
    static void WriteOwnFile(const std::string& name, const Engine::Json& content);
};

}  // namespace Services
