// How hard the levels have been for the player lately: a score that goes up with won levels and down with lost ones
// and with time away. Levels would change with it, but at present they don't: IsOpen.
#pragma once

#include "engine/core/OrderedMap.h"
#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseStateController.h"
#include "game/kitchen/balance/DifficultyEffect.h"

namespace Zadodir {

// The day has changed.
struct CrossDayEvent {
    bool Succ;
};

class DifficultyIntegralInfo final : public BaseState {
public:
    int32_t CurIntegral = 0;
    int64_t NoteTimeStamp = 0;   // when the score last changed: seconds since 1970 on the player's own clock
    bool LockSuperHard = false;  // the highest goals stay until the score begins anew
    int32_t TodayEnterHardTime = 0;                            // how often the score has reached its ceiling
    int32_t FailLowTime = 0;                                   // lost levels with a score below the bottom
    int32_t PassTime = 0, FailTime = 0;                        // in a row
    int32_t SpcLimitFlag = 0;                                  // limits chosen at the ceiling, as bits
    std::optional<std::vector<LevelLimitType>> SpcLimitsList;  // the same; made anew after every load

    void PostLoad() override;
    static void Describe(Engine::Fields<DifficultyIntegralInfo>& f);
};

class DifficultyIntegralController final : public StateControllerOf<DifficultyIntegralInfo, BaseState> {
public:
    explicit DifficultyIntegralController(GameState& owner);

    // Levels are the same for everybody.
    static constexpr bool IsOpen() { return false; }
    DifficultyEffect GetCurDiffcultyEffect() const {
        return DifficultyEffect::GetEffect(Difficulty::DifficultyMode::NoOpen, *State);
    }

    // ---- The score -----------------------------------------------------------------------------------
    const DifficultyIntegralInfo& CurInfo() const { return *State; }
    int32_t CurIntegral() const { return State->CurIntegral; }
    std::string NoteTimeString() const;
    bool IsNeedSpcLimit() const { return State->SpcLimitFlag > 0; }
    bool IsCeilingIntegral() const;
    bool IsUpIntegral() const;
    bool IsDownIntegral() const;
    bool IsBottomIntegral() const;
    Difficulty::DifficultyMode GetCurDifficultyMode() const;

    void NotePass();
    void NoteFail();
    void ResetIntegral() { IntegralChange(0, true); }
    void UpdateByGm(Difficulty::BehaviorIntegral behavior) { BehaviorChange(behavior, 3); }
    void BehaviorChange(Difficulty::BehaviorIntegral behavior, int32_t times);
    void IntegralChange(int32_t change, bool isForce);  // force: to this value

    // ---- The level that is played --------------------------------------------------------------------
    bool UseProps() const { return _useProps; }              // a booster was used
    bool UseReliveProps() const { return _useReliveProps; }  // one from the last chance
    void UpdateByFinish(bool /*win*/) { ResetFlagInKitchen(); }
    void ResetFlagInKitchen() { _useProps = _useReliveProps = false; }

    // ---- What the makers decide from afar --------------------------------------------------------------
    void UpdateRemoteCfg();
    bool InitRemoteCfgLimit(std::string_view text);     // "Daybreak/15/1,Harbour/10/0"
    bool InitRemoteCfgIntegral(std::string_view text);  // "100/200/-100/-200"
    bool CheckIsOpen(const std::string& chapterName, int32_t step);

    bool IsGmCfgOpen = false;  // testers have taken over the numbers

    void Init() override;
    void PostLoad() override;
    void Reset() override;

private:
    struct RemoteLimit {
        int32_t Step = 0;  // the first level for which it counts
        bool Open = false;
    };

    void ChooseSpecialLimits();
    void UpdateByLoginOrCrossDay();
    void NotePropsUse() { _useProps = true; }
    void NoteRelivePropsUse() { _useReliveProps = true; }

    int32_t _curDayFailTime = -1;  // lost levels since the day changed; below 0: it hasn't
    bool _useProps = false, _useReliveProps = false;
    std::optional<Engine::OrderedMap<std::string, RemoteLimit>> _remoteCfgLimits;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
