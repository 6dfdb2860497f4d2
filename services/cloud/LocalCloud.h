// The cloud that the game ships with. It keeps its records in the CloudFolder, which several games can share.
// The files in services/cloud/local/ carry out the requests.
#pragma once

#include <map>

#include "engine/core/Referable.h"
#include "engine/data/Enum.h"
#include "services/ServerClock.h"
#include "services/cloud/Cloud.h"

namespace Services {

// Away: requests don't arrive, and fail after `TimeUntilTimeout`. Lost: requests are carried out, but no
// answer comes. Garbled: half of the answer is missing.
NAMED_ENUM(CloudAnswers, Fine, Failing, Away, Lost, Garbled)

struct CloudMood {
    CloudAnswers Answers = CloudAnswers::Fine;
    int32_t Status = 500, Code = 0;  // sent while `Answers` is Failing
    float Delay = 0;                 // seconds until an answer
    int32_t Count = 1;               // how many times each answer arrives
};

class LocalCloud final : public Cloud, public Engine::Referable {
public:
    static constexpr float TimeUntilTimeout = 10;

    LocalCloud();

    // `Mood` holds for the services that have no entry in `Moods`.
    CloudMood Mood;
    std::map<std::string, CloudMood> Moods;

    // Puts the cloud's clock forward for all who share the folder.
    void PassTime(double seconds);
    void EndRealTime();  // ends the connection that "EnableRTT" has opened

    void Initialize(const CloudSettings& /*settings*/) override {}
    bool IsAuthenticated() const override { return !_session.empty(); }
    CloudIdentity Identity() const override { return _identity; }
    void SetIdentity(const CloudIdentity& identity) override;
    void Reset() override;
    bool IsRealTimeEnabled() const override { return static_cast<bool>(_onRealTimeEnd); }

private:
    struct Answer {
        int32_t Status = 200, Code = 0;
        std::string Text;  // the JSON, or the failure's message
    };

    void Send(const std::string& service, const std::string& operation, const Engine::Json& arguments,
              const Success& success, const Failure& failure) override;
    CloudMood MoodOf(const std::string& service) const;
    Answer Do(const std::string& service, const std::string& operation, const Engine::Json& arguments);
    void Later(float seconds, const std::function<void()>& call);
    void Hear(const std::string& service, const std::string& operation, const Engine::Json& arguments,
              const Answer& answer, const Failure& failure);
    void OpenSession(const Engine::Json& login);
    void BeginRealTime(const Failure& onEnd);
    void ListenToChat();

    CloudIdentity _identity;
    std::string _session, _player;
    ServerClock _clock;
    int _generation = 0;
    int _signIns = 0;
    Failure _onRealTimeEnd;
    // By channel, the number after which messages are new to the game.
    std::map<std::string, int64_t> _heard;
};

}  // namespace Services
