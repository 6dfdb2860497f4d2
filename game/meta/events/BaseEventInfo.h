// The record of a limited-time event in its config, and the common part of these configs:
//
//     struct StrikeEventInfo : BaseEventInfo { … };
//     struct StrikeEventConfig final : BaseEventConfig<StrikeEventConfig, StrikeEventInfo> { … };
#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Error.h"
#include "framework/configs/IConfig.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

struct BaseEventInfo {
    std::string Id;
    Engine::DateTime StartTime = Engine::DateTime::FromUnix(0), EndTime = Engine::DateTime::FromUnix(0);
    // The id of another event in the list. `TakeMissing` copies that event's lists, such as the rewards,
    // where this event has none.
    std::string Like;

    Tarvik::TimeDelta GetDuration() const;

    static void Describe(Engine::Fields<BaseEventInfo>& f);
};

template <class TConfig, class TEventInfo>
struct BaseEventConfig : Tarvik::Config<TConfig> {
    using EventInfo = TEventInfo;

    int32_t MinimumLevel = 0;  // the count of finished levels that opens the events
    std::vector<TEventInfo> Events;

    static void Describe(Engine::Fields<BaseEventConfig>& f) {
        f.Element("root");
        f.Value("min_level", &BaseEventConfig::MinimumLevel);
        f.List("event", &BaseEventConfig::Events).Parent("events");
    }

    void OnAfterParsing() {
        for (TEventInfo& event : Events) {
            if (event.Like.empty()) continue;
            const auto model =
                std::ranges::find(Events, event.Like, [](const TEventInfo& e) { return e.Id; });
            if (model == Events.end()) throw Engine::Error("There is no event \"" + event.Like + "\"");
            event.TakeMissing(*model);
        }
    }
};

}  // namespace Zadodir
