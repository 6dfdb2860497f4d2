// Sends events to the publisher's statistics.
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace Zadodir {

class VelkManager;

// Does nothing without a publisher.
void TellPublisher(const std::string& eventId,
                   const std::vector<std::pair<std::string, std::string>>& parameters = {});

// A change of a currency, of energy or of the stars for tasks.
struct TokenChange {
    enum class Token { Soft = 1, Hard = 2, Energy = 3, TaskPoints = 4 };

    TokenChange::Token Token = Token::Soft;
    int32_t Before = 0, Change = 0, After = 0;
    bool IsGain = true;
    std::string Reason;  // such as "get_level" and "cost_energy"
    bool InShop = false;

    void Send() const;

private:
    void SendTo(VelkManager& publisher) const;
};

void SendStayTime(VelkManager& publisher);  // sends "stay_time", with the time since the start of the game

}  // namespace Zadodir
