// Plays a text file, one line a step, as a player would: what is covered can't be tapped.
//
//     scene Room_Daybreak         until that scene is active
//     wait PauseWindow            until that object is visible and takes taps; both give up after 60 s of game time
//     tap PauseWindow/ContinueButton
//     point 640 310               taps this point of the picture that "shot" draws, from its upper left corner, and tells
//                                 what is there
//     taps PlayButton 2           as fast as a finger can, at the same place, whatever is there by then
//     press Sofa                  holds it until the step "release"
//     drag List 0 300             in units of a screen 1536 high
//     pinch 300                   moves two fingers apart by so much; a negative number brings them together
//     write "Anna"                on the keyboard that a text field has opened
//     back                        the phone's back key
//     run 2.5                     lets seconds pass
//     expect Badge                fails unless the object is active
//     absent Badge                fails if the object is active
//     text Badge/Label "3"        fails unless the object shows this text
//     fits                        on a wide screen, a phone and a tablet, each word can be read and each button reached;
//                                 this may scroll lists
//     shot room.png
//     look                        logs what takes taps and at which point, in the UI and in the world
//     error "Bundle 'x'"          an error with these words is to come; any other fails the scenario
//     quit
//
// "Card#3" is the third active object named Card, and "Card#3/Name" an object in it. A game adds steps of its own.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/graphics/Screen.h"
#include "engine/object/Object.h"

namespace Engine {

// A step that the game adds to the engine's. `Do` finishes the step at once and throws when it can't.
struct ScenarioStep {
    std::string Name;
    size_t Words;
    std::function<void(const std::vector<std::string>& words)> Do;
};

class Scenario {
public:
    enum class State { Running, Passed, Failed };  // Passed: no step is left, or "quit" was played

    // Throws an Error with file and line for a step that can't be read.
    Scenario(std::string path, std::string_view text, std::vector<ScenarioStep> gameSteps = {});

    // Plays steps until one needs another frame. To be called before each frame.
    State Step();
    const std::string& Failure() const { return _failure; }

    // For steps that are written while the game runs: Add appends a line, and SkipFailedStep goes on after a failed
    // one.
    void Add(std::string_view line);
    void SkipFailedStep() { EndStep(); }
    bool HasQuit() const { return _quits; }

private:
    struct Line {
        int Number;
        std::string Verb;
        std::vector<std::string> Words;
    };
    enum class Outcome { GoesOn, Done, DoneNextFrame };
    struct Verb;
    static const Verb Verbs[];

    Outcome WaitForScene(const Line& line);
    Outcome WaitForObject(const Line& line);
    Outcome Tap(const Line& line);
    Outcome TapPoint(const Line& line);
    Outcome Taps(const Line& line);
    Outcome Press(const Line& line);
    Outcome Release(const Line& line);
    Outcome Drag(const Line& line);
    Outcome Pinch(const Line& line);
    Outcome Write(const Line& line);
    Outcome Back(const Line& line);
    Outcome Run(const Line& line);
    Outcome Expect(const Line& line);
    Outcome Absent(const Line& line);
    Outcome ExpectText(const Line& line);
    Outcome Fits(const Line& line);
    Outcome Shot(const Line& line);
    Outcome Look(const Line& line);
    Outcome AnnounceError(const Line& line);
    Outcome Quit(const Line& line);

    Outcome Do(const Line& line);
    // The number of words behind `verb`; throws for an unknown verb.
    size_t WordsOf(const std::string& verb) const;
    void EndStep();
    Outcome TapAt(Vec2 point);
    Vec2 PlaceToTap(const std::string& name, bool drags = false);
    void CheckPatience(const std::string& why) const;
    float TimeInStep() const;

    std::string _path;
    std::vector<ScenarioStep> _gameSteps;
    int _lineCount = 0;
    std::vector<Line> _lines;
    size_t _next = 0;
    float _stepStarted = -1;
    int _stage = 0;  // progress within a step that takes several frames
    Vec2 _point;
    ScreenShape _ownShape;  // the screen's shape before "fits" changes it
    // Faults found by "fits", each with the screens that show it.
    std::map<std::string, std::string> _misfits;
    bool _quits = false;
    std::string _failure;
};

}  // namespace Engine
