// A stand-in for the web whose answers come from the test.
#pragma once

#include <functional>
#include <optional>

#include "engine/platform/Http.h"

class ScriptedHttp : public Engine::HttpClient {
public:
    // Called in every Pump for each request under way. Without a result the request keeps waiting.
    std::function<std::optional<Engine::HttpAnswer>(Engine::HttpCall&)> Answer;
    std::vector<std::shared_ptr<Engine::HttpCall>> Calls;  // also those that are answered

    std::shared_ptr<Engine::HttpCall> Send(
        Engine::HttpRequest request, Engine::Callback<const Engine::HttpAnswer&> onAnswer = {}) override {
        auto call = std::make_shared<Engine::HttpCall>();
        call->Request = std::move(request);
        call->OnAnswer = std::move(onAnswer);
        Calls.push_back(call);
        return call;
    }

    void Pump() override {
        for (auto& call : std::vector(Calls)) {
            if (call->IsDone) continue;
            std::optional<Engine::HttpAnswer> answer;
            if (call->IsAborted) {
                answer = Engine::HttpAnswer{.Error = "aborted", .ConnectionError = true};
            } else if (Answer) {
                answer = Answer(*call);
            }
            if (!answer) continue;
            call->Answer = *answer;
            if (call->Answer.Url.empty()) call->Answer.Url = call->Request.Url;
            Finish(*call);
        }
    }

    bool Busy() const override {
        return std::any_of(Calls.begin(), Calls.end(), [](auto& call) { return !call->IsDone; });
    }
};
