// Windows that invite the player to a star tournament, explain its rules, and hand over its rewards.
#pragma once

#include "engine/core/Callback.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"

namespace Zadodir {

class TimerView;
class VanityItemPreview;

class StarTournamentStartWindow final : public BaseWindow {
public:
    Engine::Ref<ButtonWrapper> PlayButton;
    Engine::Ref<TimerView> EventTimer;
    Engine::Ref<Engine::Object> EventTimerBlock;
    std::vector<Engine::Ref<VanityItemPreview>> ItemPreviews;

    void Init() override { Setup({}); }
    void Setup(const Engine::Callback<>& onHide);

    static void Describe(Engine::Fields<StarTournamentStartWindow>& f);

private:
    void ShowPromoRewards(const std::vector<RewardItemInfo>& rewards);
    void OnPlayButtonPressed();
};

// The rules of a short tournament, or with `moon` those of the leaderboard for all players.
class StarTournamentHintWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::Object> StarTournamentView, MoonTournamentView;

    void Init() override { Setup(false, {}); }
    void Setup(bool moon, const Engine::Callback<bool>& onHide);  // `onHide` is called with `moon`

    static void Describe(Engine::Fields<StarTournamentHintWindow>& f);
};

class StarTournamentRewardWindow final : public BoxRewardWindow {
public:
    static void Describe(Engine::Fields<StarTournamentRewardWindow>& f) { f.Base<BoxRewardWindow>(); }
};

}  // namespace Zadodir
