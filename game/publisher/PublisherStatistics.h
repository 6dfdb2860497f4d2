// What the publisher's statistics learn of money and the time that is spent in the game. Levels tell of themselves.
#pragma once

#include <cstdint>
#include <string>

namespace Zadodir {

class VelkManager;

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
