// The cloud that the game ships with. It lives on the player's own machine, in the CloudFolder, and is a real one but for
// the distance: what one player writes there, the others find. services/cloud/local/ has a file for each of its services.
//
// Its clock is the device's. When that is set back, be it by an empty battery, it goes on as it was until the next start:
// after that nobody could wait for a date that it once showed by mistake.
#pragma once

#include <map>
#include <optional>

#include "engine/core/Referable.h"
#include "engine/data/Enum.h"
#include "services/cloud/Cloud.h"

namespace Services {

// Away: nothing arrives there, which is noticed in the end. Lost: all is done, but nobody hears of it.
NAMED_ENUM(CloudAnswers, Fine, Failing, Away, Lost, Garbled)

struct CloudMood {
    CloudAnswers Answers = CloudAnswers::Fine;
    int32_t Status = 500, Code = 0;  // of a failure
    float Delay = 0;                 // seconds until an answer
    int32_t Count = 1;               // how often each one comes
};

class LocalCloud final : public Cloud, public Engine::Referable {
public:
    static constexpr float TimeUntilTimeout = 10;

    LocalCloud();

    // Tests and scenarios make it behave worse. Who has a mood of its own, by the name of the service, isn't touched by
    // the general one.
    CloudMood Mood;
    std::map<std::string, CloudMood> Moods;

    // On its clock, which stays so far ahead of the device's for all who share the folder.
    void PassTime(double seconds);
    void EndRealTime();  // as when the connection breaks

    void Initialize(const CloudSettings& /*settings*/) override {}  // it has no address
    bool IsAuthenticated() const override { return !_session.empty(); }
    CloudIdentity Identity() const override { return _identity; }
    void SetIdentity(const CloudIdentity& identity) override;
    void Reset() override;
    bool IsRealTimeEnabled() const override { return static_cast<bool>(_onRealTimeEnd); }

private:
    struct Answer {
        int32_t Status = 200, Code = 0;
        std::string Text;  // the JSON, or what has gone wrong
    };

    void Send(const std::string& service, const std::string& operation, const Engine::Json& arguments,
              const Success& success, const Failure& failure) override;
    CloudMood MoodOf(const std::string& service) const;
    int64_t Now();  // in milliseconds since 1970
    int64_t BelievedTicks();
    Answer Do(const std::string& service, const std::string& operation, const Engine::Json& arguments);
    void Later(float seconds, const std::function<void()>& call);
    void Hear(const std::string& service, const std::string& operation, const Engine::Json& arguments,
              const Answer& answer, const Failure& failure);
    void OpenSession(const Engine::Json& login);
    void BeginRealTime(const Failure& onEnd);
    void ListenToChat();

    CloudIdentity _identity;
    std::string _session, _player;  // its id, and whose it is
    struct DoubtedDate {
        int64_t Ticks;    // what the clock showed instead
        double RealTime;  // when that was
    };
    std::optional<DoubtedDate> _doubted;  // the device's, at this start
    int _generation = 0;
    int _signIns = 0;  // asked for until now
    Failure _onRealTimeEnd;
    std::map<std::string, int64_t> _heard;  // the number of the latest message of each channel
};

}  // namespace Services
