#include "game/meta/events/BaseEventInfo.h"

namespace Zadodir {

Tarvik::TimeDelta BaseEventInfo::GetDuration() const {
    return StartTime > EndTime ? Tarvik::TimeDelta() : Tarvik::TimeDelta::FromSpan(EndTime - StartTime);
}

void BaseEventInfo::Describe(Engine::Fields<BaseEventInfo>& f) {
    f.Value("event_id", &BaseEventInfo::Id);
    f.Value("like", &BaseEventInfo::Like).SkipDefault();
    f.Value("start_time", &BaseEventInfo::StartTime);
    f.Value("end_time", &BaseEventInfo::EndTime);
}

}  // namespace Zadodir
