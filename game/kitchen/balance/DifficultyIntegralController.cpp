#include "game/kitchen/balance/DifficultyIntegralController.h"

#include "engine/core/Random.h"
#include "engine/platform/Console.h"
#include "engine/time/Clock.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/messages/LevelEvents.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

using Difficulty::BehaviorIntegral;
using Difficulty::DifficultyConfig;
using Difficulty::DifficultyMode;
using Engine::Console;

static int32_t BitOf(LevelLimitType type) {
    auto known = DifficultyDataUtil::LimitTypes;
    return std::find(known, known + 3, type) == known + 3 ? 0 : 1 << static_cast<int32_t>(type);
}

const Difficulty::EffectConstants& DifficultyConfig::Effects() {
    static const EffectConstants builtIn;
    bool areTesters = GameState::Instance().Get<DifficultyIntegralController>().IsGmCfgOpen;
    return areTesters ? DifficultyGMConfig::Effects : builtIn;
}

// ---- What is saved -----------------------------------------------------------------------------------

void DifficultyIntegralInfo::Describe(Engine::Fields<DifficultyIntegralInfo>& f) {
    f.Base<BaseState>();
    f.Value("CurIntegral", &DifficultyIntegralInfo::CurIntegral);
    f.Value("NoteTimeStamp", &DifficultyIntegralInfo::NoteTimeStamp);
    f.Value("LockSuperHard", &DifficultyIntegralInfo::LockSuperHard);
    f.Value("TodayEnterHardTime", &DifficultyIntegralInfo::TodayEnterHardTime);
    f.Value("FailLowTime", &DifficultyIntegralInfo::FailLowTime);
    f.Value("PassTime", &DifficultyIntegralInfo::PassTime);
    f.Value("FailTime", &DifficultyIntegralInfo::FailTime);
    f.Value("SpcLimitFlag", &DifficultyIntegralInfo::SpcLimitFlag);
}

void DifficultyIntegralInfo::PostLoad() {
    SpcLimitsList.reset();
    if (SpcLimitFlag < 1) return;
    SpcLimitsList.emplace();
    for (LevelLimitType type : DifficultyDataUtil::LimitTypes)
        if (SpcLimitFlag & BitOf(type)) SpcLimitsList->push_back(type);
}

// ---- Start and end -----------------------------------------------------------------------------------

DifficultyIntegralController::DifficultyIntegralController(GameState& owner) : StateControllerOf(owner) {
    UpdateRemoteCfg();
}

void DifficultyIntegralController::Init() {
    StateControllerOf::Init();
    _subscriptions.When<Booster_Activated>(this, &DifficultyIntegralController::NotePropsUse);
    _subscriptions.When<Level_LastChanceBoosterUsed>(this, &DifficultyIntegralController::NoteRelivePropsUse);
    _subscriptions.When<CrossDayEvent>(this, &DifficultyIntegralController::UpdateByLoginOrCrossDay);
}

void DifficultyIntegralController::PostLoad() {
    StateControllerOf::PostLoad();
    UpdateByLoginOrCrossDay();
}

// ---- The score ---------------------------------------------------------------------------------------

bool DifficultyIntegralController::IsCeilingIntegral() const {
    return State->CurIntegral >= DifficultyConfig::Limits.CeilingIntegral;
}
bool DifficultyIntegralController::IsUpIntegral() const {
    return State->CurIntegral >= DifficultyConfig::Limits.UpIntegral;
}
bool DifficultyIntegralController::IsDownIntegral() const {
    return State->CurIntegral <= DifficultyConfig::Limits.DownIntegral;
}
bool DifficultyIntegralController::IsBottomIntegral() const {
    return State->CurIntegral <= DifficultyConfig::Limits.BottomIntegral;
}

DifficultyMode DifficultyIntegralController::GetCurDifficultyMode() const {
    if (IsBottomIntegral()) return DifficultyMode::SuperEasy;
    if (IsDownIntegral()) return DifficultyMode::Easy;
    if (IsCeilingIntegral()) return DifficultyMode::SuperHard;
    return IsUpIntegral() ? DifficultyMode::Hard : DifficultyMode::Normal;
}

std::string DifficultyIntegralController::NoteTimeString() const {
    if (State->NoteTimeStamp < 1) return "0";
    return Engine::DateTime::FromUnix(State->NoteTimeStamp).ToText("MM/dd/yyyy HH:mm:ss");
}

void DifficultyIntegralController::NotePass() {
    ++State->PassTime;
    State->FailTime = 0;
    if (IsCeilingIntegral() || IsBottomIntegral()) return ResetIntegral();
    BehaviorIntegral behavior = State->PassTime % 5 == 0 ? BehaviorIntegral::Pass5
                                : _useProps              ? BehaviorIntegral::PropsPass
                                                         : BehaviorIntegral::Pass;
    BehaviorChange(behavior, 1);
}

void DifficultyIntegralController::NoteFail() {
    State->PassTime = 0;
    ++State->FailTime;
    if (State->CurIntegral < DifficultyConfig::Limits.BottomIntegral) ++State->FailLowTime;
    if (_curDayFailTime == 0)
        IntegralChange(-10, false);
    else
        BehaviorChange(_useReliveProps ? BehaviorIntegral::ReliveFail
                       : _useProps     ? BehaviorIntegral::PropsFail
                                       : BehaviorIntegral::Fail,
                       1);
    _curDayFailTime = _curDayFailTime < 0 ? 1 : _curDayFailTime + 1;
    if (State->FailTime >= 3) BehaviorChange(BehaviorIntegral::FailMoreThen3, State->FailTime);
}

void DifficultyIntegralController::BehaviorChange(BehaviorIntegral behavior, int32_t times) {
    if (behavior == BehaviorIntegral::Reset) return ResetIntegral();
    // `isStreak` is also true for NextDayFirstFail, which has the same number as FailMoreThen3, but is never
    // used.
    const bool isStreak = behavior == BehaviorIntegral::FailMoreThen3;
    IntegralChange(isStreak ? 20 - 10 * times : static_cast<int32_t>(behavior), false);
}

void DifficultyIntegralController::IntegralChange(int32_t change, bool isForce) {
    const int32_t ceiling = DifficultyConfig::Limits.CeilingIntegral;
    DifficultyIntegralInfo& info = *State;
    const int32_t before = info.CurIntegral;
    info.CurIntegral = isForce ? change : before + change;
    if (before < ceiling && info.CurIntegral >= ceiling) {
        info.LockSuperHard = true;
        ++info.TodayEnterHardTime;
        ChooseSpecialLimits();
    } else if (isForce && info.CurIntegral == 0) {
        info.LockSuperHard = false;
        info.FailTime = info.SpcLimitFlag = info.FailLowTime = info.PassTime = 0;
        info.SpcLimitsList.reset();
    }
    info.NoteTimeStamp = Engine::Clock::Current().Local().ToUnix();
    // Logged as an error, though nothing is wrong.
    Console::Error(Engine::Format(
        "【defficulty】积分变化：CurIntegral={0} NoteTimeStamp={1} LockSuperHard={2} TodayEnterHardTime={3} "
        "PassTime={4} FailTime={5} SpcLimitFlag={6} FailLowTime={7}",
        info.CurIntegral, info.NoteTimeStamp, info.LockSuperHard ? "True" : "False", info.TodayEnterHardTime,
        info.PassTime, info.FailTime, info.SpcLimitFlag, info.FailLowTime));
    Owner().SaveAndUpload(true);
}

// Keeps the level's own limits and adds random ones, up to three in all.
void DifficultyIntegralController::ChooseSpecialLimits() {
    std::vector<LevelLimitType> limits;
    auto levels = BaseLevelManager::Instance();
    auto info = levels ? levels->CurrentLevelInfo() : nullptr;
    if (info && info->TargetInfo) limits = info->TargetInfo->Limits;

    std::vector<LevelLimitType> candidates = DifficultyDataUtil::GetSuitableLimitTypes(limits);
    const size_t wanted = std::min<size_t>(limits.size() + Engine::Random::Current().Int(2, 4), 3);
    while (limits.size() < wanted && !candidates.empty()) {
        int32_t pick = Engine::Random::Current().Int(0, static_cast<int32_t>(candidates.size()));
        limits.push_back(candidates[pick]);
        candidates.erase(candidates.begin() + pick);
    }
    State->SpcLimitFlag = 0;
    for (LevelLimitType type : limits) State->SpcLimitFlag |= BitOf(type);
    State->SpcLimitsList = std::move(limits);
}

// Resets the score on a new day, and then reduces it if it hasn't changed for two days. On the same day, an
// hour without a change reduces it.
void DifficultyIntegralController::UpdateByLoginOrCrossDay() {
    const Engine::DateTime now = Engine::Clock::Current().Local();
    const int64_t stamp = State->NoteTimeStamp;
    if (stamp == 0) return;  // the score has never changed
    if (stamp < 0 || stamp >= now.ToUnix())
        return Console::Error("【difficulty】UpdateByLoginOrCrossDay 时间戳对不上");
    const int64_t away = now.ToUnix() - stamp;
    if (away >= 2 * 24 * 3600) {
        ResetIntegral();
        BehaviorChange(BehaviorIntegral::TwoDaysLoginAgain, 1);
    } else if (now.Parts().Day != Engine::DateTime::FromUnix(stamp).Parts().Day) {
        ResetIntegral();
        _curDayFailTime = 0;
    } else if (away >= 3600) {
        BehaviorChange(BehaviorIntegral::OfflineHours, 1);
    }
}

// ---- The publisher's config ----------------------------------------------------------------------------

void DifficultyIntegralController::UpdateRemoteCfg() {
    Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    if (!publisher) return;
    auto onArrived = [this](const std::string& limits) {
        Tarvik::Log::Trace(GameLogTag::Kitchen, "收到后台配置-关卡升降难gqsjn    " + limits);
        if (!InitRemoteCfgLimit(limits)) Console::Warning("后台配置-关卡升降难-开启条件 异常");
        Engine::Ref<VelkManager> sender = VelkManager::Instance();
        if (!sender || !InitRemoteCfgIntegral(sender->GetConfigValue(DifficultyConfig::SCKey_Integral)))
            Console::Warning("后台配置-关卡升降难-积分 异常");
    };
    publisher->GetServerConfig(DifficultyConfig::SCKey_OpenLimit, {this, onArrived});
}

// Stops at the first unreadable entry, and keeps those before it.
bool DifficultyIntegralController::InitRemoteCfgLimit(std::string_view text) {
    if (text.empty()) return false;
    _remoteCfgLimits.emplace();
    for (std::string_view entry : Engine::Split(text, ',')) {
        std::vector<std::string_view> parts = Engine::Split(entry, '/');
        RemoteLimit limit;
        if (parts.size() < 3 || !Engine::TryParse(parts[1], limit.Step)) return false;
        limit.Open = parts[2] == "1";
        _remoteCfgLimits->Set(std::string(parts[0]), limit);
    }
    return true;
}

bool DifficultyIntegralController::InitRemoteCfgIntegral(std::string_view text) {
    std::vector<std::string_view> parts = Engine::Split(text, '/');
    Difficulty::DifficultyBands bands;
    if (parts.size() < 4 || !Engine::TryParse(parts[0], bands.UpIntegral) ||
        !Engine::TryParse(parts[1], bands.CeilingIntegral) ||
        !Engine::TryParse(parts[2], bands.DownIntegral) || !Engine::TryParse(parts[3], bands.BottomIntegral))
        return false;
    DifficultyConfig::Limits = bands;
    return true;
}

bool DifficultyIntegralController::CheckIsOpen(const std::string& chapterName, int32_t step) {
    if (!_remoteCfgLimits) {
        const std::string usual = DifficultyConfig::DefaultRemoteCfgOpenLimit;
        Console::Error("暂时没有后台配置-关卡升降难，使用本地默认配置:" + usual);
        InitRemoteCfgLimit(usual);
    }
    const RemoteLimit* limit = _remoteCfgLimits->Find(chapterName);
    return limit && limit->Open && step >= limit->Step;
}

}  // namespace Zadodir
