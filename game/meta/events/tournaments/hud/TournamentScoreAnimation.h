// Counts the dishes or guests that bring points for the league tournament during a level.
#pragma once

#include "game/kitchen/hud/KitchenCounterAnimation.h"
#include "game/meta/events/tournaments/TournamentTarget.h"

namespace Engine {
class Image;
}

namespace Zadodir {

struct Visitor_ItemCompleted;

class TournamentScoreAnimation final : public BaseKitchenCounterAnimation {
public:
    Engine::Ref<Engine::Image> TargetIcon;
    Engine::Ref<TextWrapper> ScoreText;

    void Begin();  // hides the counter if the player can't earn points

    static void Describe(Engine::Fields<TournamentScoreAnimation>& f);
    void Created() override;

private:
    void OnItemCompleted(const Visitor_ItemCompleted& e);
    void OnLevelFinished();

    TournamentTarget _target = TournamentTarget::Unknown;
    int32_t _currentScore = 0;
};

class TournamentScoreIndicator final : public KitchenCounterIndicator {
public:
    Engine::Ref<Engine::Image> TargetIcon;

    void Init() override;

    static void Describe(Engine::Fields<TournamentScoreIndicator>& f);
};

}  // namespace Zadodir
