// A score of the player's success, which is not in use: no level changes it or is changed by it.
#pragma once

#include "engine/core/OrderedMap.h"
#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseStateController.h"
#include "game/kitchen/balance/DifficultyEffect.h"

namespace Zadodir {

// Fired by DifficultyTimeBehavior at midnight by the server's clock.
struct CrossDayEvent {
    bool Succ;
};

class DifficultyIntegralInfo final : public BaseState {
public:
    int32_t CurIntegral = 0;
    int64_t NoteTimeStamp = 0;       // when CurIntegral was last set: local time in seconds since 1970
    bool LockSuperHard = false;      // true from when CurIntegral reaches CeilingIntegral until it is reset
    int32_t TodayEnterHardTime = 0;  // how often CurIntegral has reached CeilingIntegral, on all days
    int32_t FailLowTime = 0;         // levels lost with a score below BottomIntegral, since ResetIntegral
    int32_t PassTime = 0, FailTime = 0;  // levels won and lost in a row since ResetIntegral
    int32_t SpcLimitFlag = 0;  // the limits chosen when CurIntegral reached CeilingIntegral, as a bit mask
    // The limits in SpcLimitFlag as a list; not saved.
    std::optional<std::vector<LevelLimitType>> SpcLimitsList;

    void PostLoad() override;
    static void Describe(Engine::Fields<DifficultyIntegralInfo>& f);
};

class DifficultyIntegralController final : public StateControllerOf<DifficultyIntegralInfo, BaseState> {
public:
    explicit DifficultyIntegralController(GameState& owner);

    // False: CurIntegral changes no level.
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
    void IntegralChange(int32_t change, bool isForce);  // isForce: `change` is the new score

    // ---- The running level
    bool UseProps() const { return _useProps; }              // a booster was activated during the level
    bool UseReliveProps() const { return _useReliveProps; }  // a booster has continued a lost level
    void UpdateByFinish(bool /*win*/) { ResetFlagInKitchen(); }
    void ResetFlagInKitchen() { _useProps = _useReliveProps = false; }

    // ---- The publisher's config ------------------------------------------------------------------------
    void UpdateRemoteCfg();
    // `text` lists where the score applies: restaurant, first level, and 1 for yes or 0 for no:
    // "Daybreak/15/1,Harbour/10/0".
    bool InitRemoteCfgLimit(std::string_view text);
    bool InitRemoteCfgIntegral(std::string_view text);  // up, ceiling, down, bottom: "100/200/-100/-200"
    bool CheckIsOpen(const std::string& chapterName, int32_t step);

    bool IsGmCfgOpen = false;  // DifficultyGMConfig::Effects is used

    void Init() override;
    void PostLoad() override;

private:
    struct RemoteLimit {
        int32_t Step = 0;  // the first level to which the entry applies
        bool Open = false;
    };

    void ChooseSpecialLimits();
    void UpdateByLoginOrCrossDay();
    void NotePropsUse() { _useProps = true; }
    void NoteRelivePropsUse() { _useReliveProps = true; }

    // Counts lost levels. -1 until one is lost, or until UpdateByLoginOrCrossDay sets it to 0.
    int32_t _curDayFailTime = -1;
    bool _useProps = false, _useReliveProps = false;
    std::optional<Engine::OrderedMap<std::string, RemoteLimit>> _remoteCfgLimits;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
