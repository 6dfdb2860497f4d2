#include "game/kitchen/balance/DifficultyTimeBehavior.h"

#include "engine/core/Text.h"
#include "engine/object/Object.h"
#include "engine/platform/Console.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

using Engine::Clock;
using Engine::DateTime;
using Engine::Ref;

Ref<DifficultyTimeBehavior> DifficultyTimeUtil::TimeBehavior;

void DifficultyTimeUtil::Init() {
    if (TimeBehavior) return;
    const Ref<Engine::Object> home = Engine::Object::Create("DifficultyTimeUtil");
    home->SurviveSceneLoads();
    TimeBehavior = &home->Add<DifficultyTimeBehavior>();
}

void DifficultyTimeBehavior::CorrectTimeServer() {
    _midnight.reset();
    if (const Ref<VelkManager> publisher = VelkManager::Instance())
        publisher->GetServerTime({this, &DifficultyTimeBehavior::OnServerTime});
}

void DifficultyTimeBehavior::OnServerTime(const DateTime& time) {
    const int64_t left = (Engine::TicksPerDay - (time - time.Date())) / Engine::TicksPerSecond;
    Engine::Console::Log(Engine::Format("目标秒数:{0}", left));
    _midnight = Clock::Current().RealTime() + static_cast<double>(left);
}

void DifficultyTimeBehavior::Step() {
    if (!_midnight || Clock::Current().RealTime() <= *_midnight) return;
    CorrectTimeServer();
    Tarvik::EventManager::Fire(CrossDayEvent{false});
}

}  // namespace Zadodir
