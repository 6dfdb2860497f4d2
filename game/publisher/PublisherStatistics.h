// What the publisher's statistics learn of levels, money and the time that is spent in the game.
#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Referable.h"

namespace Zadodir {

class VelkManager;
struct LevelFinished;

// One change of something that the player can spend.
struct TokenChange {
    enum class Token { Soft = 1, Hard = 2, Energy = 3, TaskPoints = 4 };

    TokenChange::Token Token = Token::Soft;
    int32_t Before = 0, Change = 0, After = 0;
    bool IsGain = true;
    std::string Reason;  // "get_level", "cost_energy" …
    bool InShop = false;

    void Send() const;  // only with a publisher
};

class PublisherStatistics final : public Engine::Referable {
public:
    PublisherStatistics();

    void SendStayTime(VelkManager& publisher) const;

private:
    void OnLevelStarted();
    void OnLevelFinished(const LevelFinished& level);
};

}  // namespace Zadodir
