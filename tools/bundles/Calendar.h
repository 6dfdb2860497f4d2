// The game's configs list every single event of the coming years. People write a few that come again and again, and this
// writes them all out:
//
//     <event event_id="dishes" every="28d" until="2029-12-31" start_time="2026-12-07 10-00" end_time="2026-12-14 09-00" …>
//     <event event_id="visitors" like="dishes" start_time="2026-12-21 10-00" end_time="2026-12-28 09-00" …/>
//
// What an event doesn't say is as in the one that it is like, down to the attributes of its elements, one after the other.
// Each that is written out has its first day at the end of its id: "dishes_20261207". And an element with times="3" is there
// three times. What the first of them gives, the others don't say again: they are like="dishes_20261207", which the game
// understands, since it reads all of this at each start.
#pragma once

#include <string>
#include <string_view>

namespace Tools {

std::string WriteOutEvents(std::string_view config, std::string_view source);

}  // namespace Tools
