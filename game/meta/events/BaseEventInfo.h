// A limited-time event as its config lists it.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/data/Type.h"

namespace Zadodir {

struct BaseEventInfo {
    std::string Id;
    Engine::DateTime StartTime = Engine::DateTime::FromUnix(0), EndTime = Engine::DateTime::FromUnix(0);

    static void Describe(Engine::Fields<BaseEventInfo>& f) {
        f.Value("event_id", &BaseEventInfo::Id);
        f.Value("start_time", &BaseEventInfo::StartTime);
        f.Value("end_time", &BaseEventInfo::EndTime);
    }
};

}  // namespace Zadodir
