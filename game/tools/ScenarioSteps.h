// What scenarios can do in this game beyond what a finger can.
//
//     no_tutorials           for whoever knows the game
//     follow_tutorials       from here on, taps where they say
//     only_tutorial Combo    the player knows all others
//     seen Daybreak Combo    fails until that one has been seen to its end
//     cook                   from here on plays the level, tap by tap, as somebody who is good at it
//     counter                tells what guests want, and what lies on the places
//     live                   from here on plays the whole game, as somebody who takes what is offered
//     rest                   ends that, as soon as the player is in a room
//     reached Daybreak 3     fails until the player has come to this level
//     did 5 3                and has done so many tasks and bought so many upgrades in this room
//
//     give Soft 500          coins; "Hard" are gems
//     need Hard 20           as if so many were missing for something
//     give Energy -3         less than nothing takes it
//     give Stars 2           in the room where they count
//     give Waiter 2          boosters; all are unlocked then
//     earn Booster Waiter 1  a reward that the next reward window shows
//     level Daybreak 3       goes into the kitchen for this level, counted from 1
//     room Daybreak 3        goes into the room of somebody who has come so far; "again" changes nothing. Whoever comes to a later
//                            restaurant has finished those before it: "win_all Daybreak" first, or upgrades stay locked
//     strike 2 3             goes into the scene of the strike event as if two levels had been won there, and now a third
//     complete Daybreak      in its room: all levels are won, and all tasks done
//     win_all Daybreak       the same without the tasks
//     task Sofa              in its room: this one is done; "all_but Sofa" does all others
//     finish_tasks 3         the first three, with all that follows
//     improve Sofa premium_0 gives it this look; "all" are all things of the room
//     upgrade Toast          in its room or kitchen: one level more
//     no_letters             all have been read, and nothing is taken out of them
//     blog_task WinLevels 1  the blog asks for this, too
//     no_blog_tasks          and for nothing any more, until there are new ones
//     subscribers 3          so many wins more for their event
//     blog_coins             turns coins into likes, as at the end of a restaurant
//
//     pass 5m                on the clock of deliveries, energy and gifts, which is the cloud's
//     sleep 1d               on the device's clock, too, which reminders go by
//     cloud all Away         from here on it can't be reached; also Lost, Garbled and Failing, and Fine again. Instead of
//                            "all", one service such as BrainCloudTournament
//     cloud_fails all 403 40303   with this status and reason code; 700012 refuses the player's identity
//     cloud_delay all 3      seconds until an answer
//     cloud_repeats all 2    each answer comes twice
//     wechat anna            is signed in to WeChat on this device, or "nobody"
//     account Facebook anna  is who would sign in with Facebook, Apple or Google here
//     platform IPhone        what the player does from here on, they do on a device of this kind
//     buy GemsPouch          as from a card of the shop, which need not be open
//     offer welcome          this special offer shows, even if its time hasn't come
//     kill                   the game ends right here, and saves nothing more
//     store Cancelled        what comes of purchases there from here on; also Declined, Deferred, Forged, Pending, Failing,
//                            Silent, and Fine again. "allow_purchase" pays the deferred ones
//     store_delay 3          seconds until it answers, and "store_repeats 2": each answer comes twice
//     channel oppo           the game was got there, and payments go through the publisher
//     publisher PayCancel    what comes of them; also PayFail, PayNetError, Silent, and Fine again
//     gift_code HELLO 1001   is good for what has this pay id
//     adverts shown          from here on; until then, and after "skipped", each counts as watched at once
//     leave                  the player turns to something else, and with "come_back" to the game again
//     network off            as in the underground, until "network on"
//     reminder NextDay "2023-11-30 18:"   is what the device would show then; "never" for none
//     language German        from here on; what is open already may keep some words
//     dialog Welcome         in a room: this talk, by the name that its config gives it
//     open NoticeWindow      a window by its class, with what the game would show there
//     key Ctrl+F1            of a keyboard: the testers' panel; T and Y tap where the mouse is; Enter
//     option WinLevel        presses this one on that panel, which need not be open
//     set_option Amount 5    and changes this one
//     try_options_but "A B"  from here on all others, one after the other; "tried_options" fails until that has ended
//     score 40               as if levels had brought so much in the league tournament; "star_score" in the other one
//     tournaments 30 20 6    made-up ones stand in for those of the scene: so many take part, and the player, last seen at
//                            the 20th place, is at the 6th
#pragma once

#include <vector>

#include "engine/app/Scenario.h"

namespace Zadodir {

std::vector<Engine::ScenarioStep> ScenarioSteps();

}  // namespace Zadodir
