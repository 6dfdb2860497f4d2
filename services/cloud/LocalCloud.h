// The cloud that the game ships with. It lies on the player's own machine, in the CloudFolder, and works like a real one:
// players who share the folder find what the others have written. The files in services/cloud/local/ carry the requests
// out.
//
// The cloud's clock is the device's. If the device's date goes back, as after an empty battery, the cloud's time goes on
// until the game's next start. From then on the cloud takes over the device's date, because the later one may have been the
// mistake.
#pragma once

#include <map>
#include <optional>

#include "engine/core/Referable.h"
#include "engine/data/Enum.h"
#include "services/cloud/Cloud.h"

namespace Services {

// Away: requests don't arrive, and fail after `TimeUntilTimeout`. Lost: requests are carried out, but no
// answer comes. Garbled: half of the answer is missing.
NAMED_ENUM(CloudAnswers, Fine, Failing, Away, Lost, Garbled)

struct CloudMood {
    CloudAnswers Answers = CloudAnswers::Fine;
    int32_t Status = 500, Code = 0;  // sent with a failure
    float Delay = 0;                 // seconds until an answer
    int32_t Count = 1;               // how many times each answer arrives
};

class LocalCloud final : public Cloud, public Engine::Referable {
public:
    static constexpr float TimeUntilTimeout = 10;

    LocalCloud();

    // Tests and scenarios change these to make the cloud fail. `Mood` holds for all services that have no entry of
    // their own in `Moods`.
    CloudMood Mood;
    std::map<std::string, CloudMood> Moods;

    // Puts the cloud's clock forward for all who share the folder.
    void PassTime(double seconds);
    void EndRealTime();  // simulates a lost connection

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
    int64_t Now();  // milliseconds since 1970
    int64_t BelievedTicks();
    Answer Do(const std::string& service, const std::string& operation, const Engine::Json& arguments);
    void Later(float seconds, const std::function<void()>& call);
    void Hear(const std::string& service, const std::string& operation, const Engine::Json& arguments,
              const Answer& answer, const Failure& failure);
    void OpenSession(const Engine::Json& login);
    void BeginRealTime(const Failure& onEnd);
    void ListenToChat();

    CloudIdentity _identity;
    std::string _session, _player;
    struct DoubtedDate {
        int64_t Ticks;    // the latest date that the cloud has told
        double RealTime;  // Clock::RealTime() when the device's date was first doubted
    };
    std::optional<DoubtedDate> _doubted;  // set while the device's date has gone back and is not believed yet
    int _generation = 0;
    int _signIns = 0;
    Failure _onRealTimeEnd;
    // By channel, the number of the last message that the game has got.
    std::map<std::string, int64_t> _heard;
};

}  // namespace Services
