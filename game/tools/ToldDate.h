// The start option --now, for a player who exists.
#pragma once

namespace Zadodir {

// Lets the servers' clock begin anew with the device's date. If that is earlier than the player has come, all times in
// the save move back with it, or energy and deliveries would wait for the old date.
void FollowToldDate();

}  // namespace Zadodir
