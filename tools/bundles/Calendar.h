// Writes out events that repeat. The game's configs list every single event of the coming years; people write each only
// once:
//
//     <event event_id="dishes" every="28d" until="2029-12-31" start_time="2026-12-07 10-00" end_time="2026-12-14 09-00" …>
//     <event event_id="visitors" like="dishes" start_time="2026-12-21 10-00" end_time="2026-12-28 09-00" …/>
//
// An event takes what it doesn't say itself from the one that it is like, down to the attributes of its elements, one after
// the other. The ids of the events that are written out end with their first day: "dishes_20261207". An element with
// times="3" is written three times. Repetitions don't say again what the first event says: they are like="dishes_20261207",
// which the game understands, and which keeps the file short, as it is read at each start.
#pragma once

#include <string>
#include <string_view>

namespace Tools {

std::string WriteOutEvents(std::string_view config, std::string_view source);

}  // namespace Tools
