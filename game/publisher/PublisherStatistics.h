// What the publisher's statistics learn: taps on buttons, money, and the time that is spent in the game.
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace Zadodir {

class VelkManager;

// Only where there is a publisher.
void TellPublisher(const std::string& eventId,
                   const std::vector<std::pair<std::string, std::string>>& parameters = {});

// One change of something that the player can spend.
struct TokenChange {
    enum class Token { Soft = 1, Hard = 2, Energy = 3, TaskPoints = 4 };

    TokenChange::Token Token = Token::Soft;
    int32_t Before = 0, Change = 0, After = 0;
    bool IsGain = true;
    std::string Reason;  // "get_level", "cost_energy" …
    bool InShop = false;

    void Send() const;  // only with a publisher; a failure is logged

private:
    void SendTo(VelkManager& publisher) const;
};

void SendStayTime(VelkManager& publisher);  // how long the game has been played, and by whom

}  // namespace Zadodir
