// The simulated people that play the balance tests.
#pragma once

#include <array>

#include "game/tools/SimulatedCook.h"

struct Person {
    const char* Name;
    float Pace;               // usual seconds from one action to the next
    float Form = 0.25f;       // how much the pace differs from game to game, as a fraction
    bool PlansAhead = false;  // also cooks food that isn't ordered yet
    // Serves no dish until all seats are taken, a guest is about to leave or no more will come.
    bool Gathers = false;

    // Slow people also make more mistakes.
    Zadodir::CookSkill With(float pace) const {
        return {.Name = Name,
                .Reaction = pace,
                .Mistakes = std::max(0.04f * (pace - 0.4f), 0.0f),
                .Gathers = Gathers,
                .PlansAhead = PlansAhead};
    }
};
constexpr std::array<Person, 5> People{{
    {.Name = "quick", .Pace = 0.45f, .Form = 0.1f, .PlansAhead = true},
    {.Name = "good", .Pace = 0.95f},
    {.Name = "average", .Pace = 1.25f},
    {.Name = "beginner", .Pace = 1.55f},
    {.Name = "patient", .Pace = 0.95f, .Gathers = true},
}};
constexpr size_t Quick = 0, Good = 1, Average = 2, Beginner = 3, Patient = 4;
constexpr size_t Skills = 4;  // leaves out "patient", who only shows whether waiting pays

// How often each of `People` shall win each round of the cook's show at the first try.
constexpr std::array<std::array<float, People.size()>, 5> RoundsWon{{{0.99f, 0.99f, 0.95f, 0.85f, 0.99f},
                                                                     {0.99f, 0.98f, 0.9f, 0.75f, 0.98f},
                                                                     {0.99f, 0.96f, 0.84f, 0.65f, 0.96f},
                                                                     {0.98f, 0.92f, 0.75f, 0.5f, 0.92f},
                                                                     {0.95f, 0.85f, 0.6f, 0.33f, 0.85f}}};
