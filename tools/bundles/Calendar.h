// Writes out events that repeat: people write down the first one, and the game's config lists them all.
//
//     <event event_id="dishes" every="28d" until="2029-12-31" start_time="2026-12-07 10-00" end_time="2026-12-14 09-00" …>
//     <event event_id="visitors" like="dishes" start_time="2026-12-21 10-00" end_time="2026-12-28 09-00" …/>
//
// An event with like="dishes" takes from the event "dishes" all elements and attributes that it lacks itself.
// An element with times="3" is written three times. Repeated events get ids that end with their first day:
// "dishes_20261207". Later repetitions have like="dishes_20261207" in place of elements that the game copies
// from that event.
#pragma once

#include <string>
#include <string_view>

namespace Tools {

std::string WriteOutEvents(std::string_view config, std::string_view source);

}  // namespace Tools
