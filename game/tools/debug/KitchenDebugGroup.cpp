#include "game/tools/debug/KitchenDebugGroup.h"

#include "engine/object/Scene.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/visitors/KitchenVisitorsManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/tutorial/TutorialView.h"
#include "game/tutorial/TutorialsManager.h"

namespace Zadodir {

using Engine::Ref;
constexpr auto Button = &DebugOption::Button;

template <class Act>
static std::function<void()> InLevel(Act act) {
    return [act] {
        if (const Ref<LevelProcessManager> level = LevelProcessManager::Instance()) act(*level);
    };
}

static void ApplyOrder() {
    if (const auto visitors = KitchenVisitorsManager::Instance()) visitors->Cheat_CompleteOrder();
}

static void RestartLevel() {
    if (const auto levels = KitchenLevelManager::Instance()) levels->ReplayLevel({});
}

static void LogCountTutorialViews() {
    Tarvik::Log::TraceFormat(GameLogTag::Tutorial, "Tutorial views: {0}",
                             Engine::Scenes::Current().All<TutorialView>().size());
}

IDebugOptions::List KitchenDebugGroup::Options() {
    const auto props = [] {
        const auto& points = GameState::Instance().Get<DifficultyIntegralController>();
        return Engine::Format("{0}/{1}", points.UseProps(), points.UseReliveProps());
    };
    const auto win = [](LevelProcessManager& level) {
        level.DebugMaxProgress();
        level.StartCompleteLevel(false);
    };
    return {
        Button("WinLevel", "关卡", "直接获胜", "Win", InLevel(win)),
        Button("ReachGoal", "关卡", "达成目标", "Reach the goal, and play on",
               InLevel([](LevelProcessManager& level) { level.DebugMaxProgress(); })),
        Button("LoseLevel", "关卡", "直接失败", "End it as it stands",
               InLevel([](LevelProcessManager& level) { level.StartCompleteLevel(false); })),
        Button("LoseLevelByLimit", "关卡", "触发限制条件失败", "Break a limit",
               [this] { LoseLevelByLimit(); }),
        Button("LoseLevelByTarget", "关卡", "目标未达成失败", "Run out of time or guests",
               InLevel([](LevelProcessManager& level) { level.DebugLoseByTarget(); })),
        Button("RestartLevel", "关卡", "重新开始关卡", "Begin again", &RestartLevel),
        Button("ApplyOrder", "关卡", "完成一个订单", "Serve a dish", &ApplyOrder),
        Button("SetTimer5S", "关卡", "倒计时调整为5s", "5 seconds left",
               InLevel([](LevelProcessManager& level) { level.DebugSetupLevelTime(5); })),
        Button("AutoplayLevel", "关卡", "自动游玩", "Serve everybody, on and off",
               [this] { AutoplayLevel(); }),
        Button("SpeedUp", "时间", "时间加速 (10倍)", "10 times as fast, and back",
               [] { PauseController::Instance()->SpeedUp(); }),
        DebugOption::Value("DifficultyProps", "难度积分", "道具/复活", "Boosters used / to go on", props),
        Button("LogCountTutorialViews", "引导", "打印日志-完成引导的次数", "Log how many views there are",
               &LogCountTutorialViews),
    };
}

void KitchenDebugGroup::Init() {
    if (_isAutoplayActive) PlayBySelf();
}
void KitchenDebugGroup::DeInit() {
    BaseDebugOptionsGroup::DeInit();
    _subscriptions.End();
}

void KitchenDebugGroup::LoseLevelByLimit() {
    const Ref<KitchenLevelManager> levels = KitchenLevelManager::Instance();
    const auto target = levels ? levels->TargetInfo() : nullptr;
    if (!target) return;
    const std::vector<LevelLimitType> limits = DifficultyDataUtil::GetDiffEffLimitsList(*target);
    if (!limits.empty())
        Tarvik::EventManager::Fire(LevelAttempt_LimitViolated{limits.front(), &_fixable, nullptr});
}

// ---- Autoplay ----------------------------------------------------------------------------------------

void KitchenDebugGroup::AutoplayLevel() {
    _isAutoplayActive = !_isAutoplayActive;
    if (!_isAutoplayActive) return _subscriptions.End();
    PlayBySelf();
    for (int i = 0; i < 4; ++i) CompleteVisitorOrders();
}

void KitchenDebugGroup::PlayBySelf() {
    _subscriptions.When<Visitor_Spawned>(this, &KitchenDebugGroup::CompleteVisitorOrders);
}

void KitchenDebugGroup::CompleteVisitorOrders() {
    const Ref<TutorialsManager> tutorials = TutorialsManager::Instance();
    if (tutorials && tutorials->ActiveTutorialHandler()) return;
    for (int i = 0; i < 3; ++i) ApplyOrder();
}

}  // namespace Zadodir
