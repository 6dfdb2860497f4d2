// Scenario steps of this game, for what a finger can't do.
//
//     no_tutorials           switches tutorials off
//     follow_tutorials       from now on, taps where tutorials point
//     only_tutorial Combo    marks all other tutorials as shown
//     seen Daybreak Combo    fails unless this tutorial was shown to its end
//     cook                   from now on, plays the level tap by tap as a good player would
//     counter                logs the guests' orders and the foods on all places
//     live                   from now on, plays the whole game as a player would who accepts all offers
//     rest                   ends "live" once the player is in a room and all upgrades are delivered
//     reached Daybreak 3     fails unless the player has come to this level, and has opened no later restaurant
//     did 5 3                fails unless at least 5 tasks are done and 3 upgrades bought in this restaurant
//
//     give Soft 500          coins; "Hard" are gems
//     need Hard 20           opens the window that is shown when this many are missing
//     give Energy -3         negative amounts are taken away
//     give Stars 2           only in a room
//     give Waiter 2          boosters; also unlocks all kinds of boosters
//     earn Booster Waiter 1  a reward that the next reward window shows
//     level Daybreak 3       starts this level, counted from 1
//     room Daybreak 3        makes this the next level and opens the room; "again" instead of 3 only opens it. For a
//                            later restaurant, first complete those before it with "win_all Daybreak", or upgrades
//                            stay locked
//     strike 2 3             opens the scene of the strike event after three won levels, of which two were shown before
//     complete Daybreak      in its room: wins all normal levels and completes all tasks
//     win_all Daybreak       wins all normal levels
//     task Sofa              in its room: completes this task; "all_but Sofa" completes all others
//     finish_tasks 3         completes the first three tasks; dialogs and gifts that are due then follow
//     improve Sofa premium_0 sets this variant; "all" sets it for all things in the room
//     upgrade Toast          in its room or kitchen: delivers the next level of this upgrade
//     no_letters             marks all letters as read, without taking their gifts
//     blog_task WinLevels 1  adds this task to the blog
//     no_blog_tasks          removes the blog's present tasks
//     subscribers 3          adds this many wins to the subscribers event
//     blog_coins             turns coins into likes, and shows the window for this
//
//     pass 5m                advances the clocks of the game and the cloud, which count for deliveries, energy and gifts
//     sleep 1d               advances the device's clock, too, which counts for reminders
//     cloud all Away         from now on the cloud can't be reached; also Lost, Garbled, Failing, and Fine again.
//                            Instead of "all", names one service, such as BrainCloudTournament
//     cloud_fails all 403 40303   answers with this status and reason code; 700012 refuses the player's identity
//     cloud_delay all 3      seconds until an answer
//     cloud_repeats all 2    how many times each answer arrives
//     wechat anna            the user who is logged in to WeChat on this device, or "nobody"
//     account Facebook anna  the user who logs in with Facebook, Apple or Google, or "nobody"
//     platform IPhone        from now on, the device is of this kind
//     buy GemsPouch          buys this product as from the shop, which need not be open
//     offer welcome          shows this special offer, even outside its time
//     kill                   ends the game immediately, without saving
//     store Cancelled        the result of payments in the store; also Declined, Deferred, Forged, Pending, Empty,
//                            Failing, Silent, and Fine again. "allow_purchase" completes the deferred ones
//     store_delay 3          seconds until the store answers, and "store_repeats 2": how many times each answer arrives
//     channel oppo           the shop from which the game was installed; payments then go through the publisher
//     publisher PayCancel    the result of these payments; also PayFail, PayNetError, Silent, and Fine again
//     gift_code HELLO 1001   makes this code valid for the product with this pay id
//     adverts shown          shows adverts from now on; by default, and after "skipped", each counts as watched at once
//     leave                  takes the focus from the game, and "come_back" returns it
//     network off            disconnects the device until "network on"; with "network silent" only no server can be reached
//     storage 22             so many megabytes are free on the device, of which 21 are never used
//     reminder NextDay "2023-11-30 18:"   fails unless the device shows this reminder then; "never" for none
//     language German        changes the language; what is already open may keep some texts
//     dialog Welcome         in a room: starts this dialog, by its name in the config
//     open NoticeWindow      opens a window by its class, with content as in the game
//     key Ctrl+F1            opens or closes the testers' panel; also Enter, and T and Y, which tap at the mouse
//     option WinLevel        presses this option of that panel, which need not be open
//     set_option Amount 5    changes this option
//     try_options_but "A B"  from now on, tries all other options; "tried_options" fails until that has ended
//     score 40               adds this score to the league tournament; "star_score" to the star tournament
//     tournaments 30 20 6    replaces the scene's tournaments by made-up ones with 30 players, in which the player has
//                            moved from the 20th to the 6th rank
#pragma once

#include <vector>

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> ScenarioSteps();

}  // namespace Zadodir
