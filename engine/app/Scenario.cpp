/*
 * Reads a script into a list of steps, then plays them in order, some within one frame and others
 * over several. The constructor and Add check a line's verb and its number of words, so the
 * handlers index Words without asking again. Step calls Do for the current line, and the outcome
 * decides whether the next step follows at once or after a frame. A handler that needs several
 * frames is called anew in each of them and keeps its progress in _stage and _point; EndStep
 * resets the stage and the start time. Whatever a handler throws becomes the text of Failure.
 */
#include "engine/app/Scenario.h"

#include "engine/app/ErrorWatch.h"
#include "engine/app/Misfits.h"
#include "engine/core/Text.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Collider.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/text/Text.h"
#include "engine/time/Clock.h"

namespace Engine {

static constexpr float Patience = 60;
static constexpr float LongestRun = 100'000;  // seconds
// Drag and Pinch press at stage 0, move at stages 1 to 12 and release at stage 13, so they take 14
// frames.
static constexpr int DragFrames = 12;
// Ways in a script are scaled by the screen's height over this one: on a screen 768 high, a way of
// 300 becomes 150 pixels.
static constexpr float ReferenceHeight = 1536;

struct Scenario::Verb {
    std::string_view Name;
    size_t Words;
    Outcome (Scenario::*Do)(const Line& line);
};

// Searched before the game's steps, by WordsOf as well as by Do, so a game step with a name from
// this table is never played.
const Scenario::Verb Scenario::Verbs[] = {
    {"scene", 1, &Scenario::WaitForScene},
    {"wait", 1, &Scenario::WaitForObject},
    {"tap", 1, &Scenario::Tap},
    {"point", 2, &Scenario::TapPoint},
    {"taps", 2, &Scenario::Taps},
    {"press", 1, &Scenario::Press},
    {"release", 0, &Scenario::Release},
    {"drag", 3, &Scenario::Drag},
    {"pinch", 1, &Scenario::Pinch},
    {"write", 1, &Scenario::Write},
    {"back", 0, &Scenario::Back},
    {"run", 1, &Scenario::Run},
    {"expect", 1, &Scenario::Expect},
    {"absent", 1, &Scenario::Absent},
    {"text", 2, &Scenario::ExpectText},
    {"fits", 0, &Scenario::Fits},
    {"shot", 1, &Scenario::Shot},
    {"look", 0, &Scenario::Look},
    {"error", 1, &Scenario::AnnounceError},
    {"quit", 0, &Scenario::Quit},
};

// Splits at blanks; a text in quotes is one word, and a word that begins with "#" begins a comment.
static std::vector<std::string> SplitWords(std::string_view line) {
    std::vector<std::string> words;
    // Only a "#" at the beginning of a word counts, so "Card#3" stays whole, and so does a "#"
    // within quotes.
    while (!(line = Trim(line)).empty() && line[0] != '#') {
        bool quoted = line[0] == '"';
        size_t end = quoted ? line.find('"', 1) : line.find_first_of(" \t");
        if (end == line.npos) {
            if (quoted) throw Error("a quote is never closed");
            end = line.size();
        }
        // `quoted` counts as 1 here and skips the opening quote: for "Anna" in quotes, `end` is 5
        // and the word is the 4 characters from 1 on. Two quotes with nothing between them give an
        // empty word, which still counts as a word.
        words.emplace_back(line.substr(quoted, end - quoted));
        // Drops the closing quote too, which would otherwise open a new word.
        line.remove_prefix(std::min(end + quoted, line.size()));
    }
    return words;
}

// Blank lines and comments go to Add as well, which keeps its count in step with the lines of the
// file.
Scenario::Scenario(std::string path, std::string_view text, std::vector<ScenarioStep> gameSteps)
    : _path(std::move(path)), _gameSteps(std::move(gameSteps)) {
    for (std::string_view line : Split(text, '\n')) Add(line);
}

void Scenario::Add(std::string_view line) {
    // Counted before anything can return or throw, so that messages name the right line even after
    // blank or faulty ones.
    ++_lineCount;
    try {
        std::vector<std::string> words = SplitWords(line);
        if (words.empty()) return;
        const size_t count = WordsOf(words[0]);
        // `words` includes the verb, hence the 1: "press Sofa" has two words for a count of 1. A
        // text with blanks needs quotes to pass here.
        if (words.size() != count + 1) throw Error(Format("\"{0}\" takes {1} words", words[0], count));
        _lines.push_back({_lineCount, words[0], {words.begin() + 1, words.end()}});
    } catch (const Error& fault) {
        throw Error(Format("{0}:{1}: {2}", _path, _lineCount, fault.what()));
    }
}

size_t Scenario::WordsOf(const std::string& verb) const {
    for (const Verb& each : Verbs)
        if (each.Name == verb) return each.Words;
    for (const ScenarioStep& each : _gameSteps)
        if (each.Name == verb) return each.Words;
    throw Error("there is no step \"" + verb + "\"");
}

// An engine step returns its own outcome. A game step returns nothing and so ends with
// DoneNextFrame, which lets a frame pass before the next step looks at its effect.
Scenario::Outcome Scenario::Do(const Line& line) {
    for (const Verb& each : Verbs)
        if (each.Name == line.Verb) return (this->*each.Do)(line);
    for (const ScenarioStep& each : _gameSteps)
        if (each.Name == line.Verb) each.Do(line.Words);
    return Outcome::DoneNextFrame;
}

// GoesOn repeats the same line in the next frame, Done plays the next line within this call, and
// DoneNextFrame moves on but waits for a frame. After a failure _next, _stage and _stepStarted
// stay as they are, so another call tries the same step again unless SkipFailedStep comes first. A
// scenario that has passed goes on when Add appends a line, but not after "quit".
Scenario::State Scenario::Step() {
    while (!_quits && _next < _lines.size()) {
        const Line& line = _lines[_next];
        // A negative time marks a step that hasn't begun. The clock is read at its first call
        // only, so TimeInStep covers all its frames.
        if (_stepStarted < 0) _stepStarted = Clock::Current().Now();
        Outcome outcome;
        try {
            outcome = Do(line);
        } catch (const std::exception& fault) {
            _failure = Format("{0}:{1}: {2}: {3}", _path, line.Number, line.Verb, fault.what());
            return State::Failed;
        }
        if (outcome == Outcome::GoesOn) return State::Running;
        EndStep();
        if (outcome == Outcome::DoneNextFrame) return State::Running;
    }
    return State::Passed;
}

// _point needs no reset, as the steps that use it set it at stage 0.
void Scenario::EndStep() {
    ++_next;
    _stepStarted = -1;
    _stage = 0;
}

float Scenario::TimeInStep() const {
    return Clock::Current().Now() - _stepStarted;
}

// To be called after the awaited condition was found false; `why` tells the state at that moment
// and ends up in the failure.
void Scenario::CheckPatience(const std::string& why) const {
    if (TimeInStep() > Patience) throw Error(Format("after {0} s {1}", static_cast<int>(Patience), why));
}

// ---- What is on the screen ---------------------------------------------------------------------------

template <class Act>
static void ForActiveBelow(const std::vector<Owned<Object>>& objects, const Act& act) {
    for (const Owned<Object>& object : objects) {
        // An inactive object hides everything below it, even children that are active themselves.
        // Parents come before their children.
        if (!object->IsActive()) continue;
        act(*object);
        ForActiveBelow(object->Children(), act);
    }
}

// This order is also the one in which "#3" counts and in which "look" logs.
template <class Act>
static void ForAllActive(const Act& act) {
    std::vector<Ref<Scene>> open = Scenes::Current().Open();
    for (size_t i = open.size(); i-- > 0;) ForActiveBelow(open[i]->Roots(), act);  // the newest scene first
    ForActiveBelow(Scenes::Current().Survivors().Roots(), act);
}

// Finds an object by its name, its path, or a number such as in "Card#3/BuyButton".
static Ref<Object> FindObject(std::string_view path) {
    // For "Card#3/BuyButton" the mark is at 4 and `end` at 6, which gives the name "Card", the
    // number 3 and the rest "BuyButton". The count is made afresh at each call, so the same path
    // may mean another object once a card before it is gone.
    const size_t mark = path.find('#');
    if (mark == path.npos) return Scenes::Current().FindObject(path);
    // Without a slash, find returns npos, and the number reaches to the end of the path.
    const size_t end = std::min(path.find('/', mark), path.size());
    const std::string_view name = path.substr(0, mark);
    int number;
    if (!TryParse(path.substr(mark + 1, end - mark - 1), number) || number < 1)
        throw Error("\"" + std::string(path) + "\" lacks a number behind #");
    Ref<Object> found;
    ForAllActive([&](Object& object) {
        // Only objects with the right name lower the number, and it is 0 just once: the third Card
        // is taken, and later ones make it negative. With fewer than three, `found` stays empty.
        if (object.Name() == name && --number == 0) found = &object;
    });
    return found && end < path.size() ? found->Find(path.substr(end + 1)) : found;
}

// ---- Steps -------------------------------------------------------------------------------------------

Scenario::Outcome Scenario::WaitForScene(const Line& line) {
    // The name alone isn't enough: while the scenes are busy, the step goes on waiting.
    Ref<Scene> active = Scenes::Current().Active();
    if (active && active->Name() == line.Words[0] && !Scenes::Current().IsBusy()) return Outcome::Done;
    CheckPatience("the active scene is " + (active ? active->Name() : "none"));
    return Outcome::GoesOn;
}

// Asks anew in each frame whether a tap would arrive, so an object that exists but can't be tapped
// yet is waited for as well. If the time runs out, the message tells which of the two it was.
Scenario::Outcome Scenario::WaitForObject(const Line& line) {
    Ref<Object> object = FindObject(line.Words[0]);
    TapPlace place;
    if (object) place = Input::Current().FindTapPlace(*object);
    if (place.Arrives) return Outcome::Done;
    CheckPatience(line.Words[0] + (object ? " " + place.WhyNot : " is not there"));
    return Outcome::GoesOn;
}

// Doesn't wait: an object that is missing or can't be tapped fails the step at once, so a script
// puts "wait" before it where needed. With `drags`, an object that no tap reaches will do as long
// as it has a point; (0, 0) stands for none.
Vec2 Scenario::PlaceToTap(const std::string& name, bool drags) {
    Ref<Object> object = FindObject(name);
    if (!object) throw Error("there is no " + name);
    TapPlace place = Input::Current().FindTapPlace(*object);
    if (!place.Arrives && (!drags || place.Point == Vec2())) throw Error(name + " " + place.WhyNot);
    return place.Point;
}

// The first call presses and the second releases, so the game sees the finger down for a frame.
// The point matters only in the first.
Scenario::Outcome Scenario::TapAt(Vec2 point) {
    if (_stage++ == 0) {
        Input::Current().Press(point);
        return Outcome::GoesOn;
    }
    Input::Current().Release();
    return Outcome::DoneNextFrame;
}

Scenario::Outcome Scenario::Tap(const Line& line) {
    // The object is looked up only before the press, because the press itself may move or remove
    // it.
    return TapAt(_stage == 0 ? PlaceToTap(line.Words[0]) : Vec2());
}

// Points of the picture that "shot" draws count from its upper left corner, those of the screen from the
// lower left one.
static Vec2 InPicture(Vec2 point) {
    // The same formula converts both ways: at a height of 1536, 310 becomes 1226 and 1226 becomes
    // 310. TapPoint uses it towards the screen, Look towards the picture.
    return {point.X, static_cast<float>(Screen::Current().Height()) - point.Y};
}

Scenario::Outcome Scenario::TapPoint(const Line& line) {
    Vec2 point;
    if (!TryParse(line.Words[0], point.X) || !TryParse(line.Words[1], point.Y))
        throw Error("the point is no number");
    // Asked before the press, which could change what is there. Finding nothing is logged but
    // doesn't fail the step.
    const Ref<Object> there = _stage == 0 ? Input::TopmostAt(InPicture(point)) : nullptr;
    if (_stage == 0) Console::Log(there ? there->Path() + " is there" : "nothing is there");
    return TapAt(InPicture(point));
}

Scenario::Outcome Scenario::Taps(const Line& line) {
    int count;
    if (!TryParse(line.Words[1], count) || count < 1) throw Error("the count is no number above 0");
    if (_stage == 0) _point = PlaceToTap(line.Words[0]);
    // Even stages press and odd ones release. With a count of 2, stages 0 to 3 are press, release,
    // press, release, and _stage is then 4, which ends the step.
    if (_stage++ % 2 == 0) {
        Input::Current().Press(_point);
        return Outcome::GoesOn;
    }
    Input::Current().Release();
    return _stage == 2 * count ? Outcome::DoneNextFrame : Outcome::GoesOn;
}

// The finger stays down while the following steps play, for instance "run 2.5", until "release".
Scenario::Outcome Scenario::Press(const Line& line) {
    Input::Current().Press(PlaceToTap(line.Words[0]));
    return Outcome::DoneNextFrame;
}
Scenario::Outcome Scenario::Release(const Line&) {
    Input::Current().Release();
    return Outcome::DoneNextFrame;
}

Scenario::Outcome Scenario::Drag(const Line& line) {
    Vec2 way;
    if (!TryParse(line.Words[1], way.X) || !TryParse(line.Words[2], way.Y))
        throw Error("the way is no number");
    way = way * (static_cast<float>(Screen::Current().Height()) / ReferenceHeight);
    if (_stage == 0) {
        _point = PlaceToTap(line.Words[0], true);
        Input::Current().Press(_point);
    } else if (_stage <= DragFrames) {
        // Reckoned from the starting point each time, so no rounding adds up and stage 12 lands
        // exactly at the end of the way. The release follows a frame later.
        Input::Current().MoveTo(_point + way * (static_cast<float>(_stage) / DragFrames));
    } else {
        Input::Current().Release();
        return Outcome::DoneNextFrame;
    }
    ++_stage;
    return Outcome::GoesOn;
}

Scenario::Outcome Scenario::Pinch(const Line& line) {
    float way;
    if (!TryParse(line.Words[0], way)) throw Error("the way is no number");
    const Screen& screen = Screen::Current();
    const Vec2 middle{static_cast<float>(screen.Width()) / 2, static_cast<float>(screen.Height()) / 2};
    // Capped because the release comes at stage 13, where the quotient exceeds 1.
    const float done = std::min(static_cast<float>(_stage) / DragFrames, 1.f);
    // The narrow end is 300 either way: a way of 300 goes from 300 to 600, and one of -200 from
    // 500 to 300. The fingers therefore don't cross, however large the negative number.
    const float apart = 300 + (way > 0 ? way * done : way * (done - 1));
    for (const int finger : {0, 1}) {
        // Half the distance in pixels, since each finger stands on its own side of the middle: 300
        // on a screen 768 high gives 75.
        const float aside = apart * static_cast<float>(screen.Height()) / ReferenceHeight / 2;
        const Vec2 place = middle + Vec2{finger == 0 ? -aside : aside, 0};
        if (_stage == 0)
            Input::Current().Press(place, finger);
        else if (_stage <= DragFrames)
            Input::Current().MoveTo(place, finger);
        else
            Input::Current().Release(finger);
    }
    return _stage++ > DragFrames ? Outcome::DoneNextFrame : Outcome::GoesOn;
}

Scenario::Outcome Scenario::Write(const Line& line) {
    // Without this check a script that forgot to tap the field would go on as if its text had been
    // written.
    if (!Input::Current().CurrentWriter()) throw Error("no text field has the keyboard");
    Input::Current().Write(line.Words[0]);
    return Outcome::DoneNextFrame;
}

Scenario::Outcome Scenario::Back(const Line&) {
    Input::Current().Back();
    return Outcome::DoneNextFrame;
}

Scenario::Outcome Scenario::Run(const Line& line) {
    float seconds;
    // Written as a negation so that NaN is refused too: it fails every comparison, and the step
    // would never end.
    if (!TryParse(line.Words[0], seconds) || !(seconds <= LongestRun))
        throw Error(Format("the time is no number up to {0}", static_cast<int>(LongestRun)));
    // Zero or a negative time is over at the first call and costs no frame.
    return TimeInStep() >= seconds ? Outcome::Done : Outcome::GoesOn;
}

// Asks only whether the object is active, not whether something covers it; WaitForObject is the
// stricter test.
static bool IsVisible(const std::string& name) {
    Ref<Object> object = FindObject(name);
    return object && object->IsActive();
}

// Judges the present moment and doesn't wait, so a change that takes time needs "wait" or "run"
// before it.
Scenario::Outcome Scenario::Expect(const Line& line) {
    if (!IsVisible(line.Words[0])) throw Error(line.Words[0] + " is not to be seen");
    return Outcome::Done;
}

// Passes for an object that doesn't exist as well as for an inactive one.
Scenario::Outcome Scenario::Absent(const Line& line) {
    if (IsVisible(line.Words[0])) throw Error(line.Words[0] + " is there");
    return Outcome::Done;
}

Scenario::Outcome Scenario::ExpectText(const Line& line) {
    Ref<Object> object = FindObject(line.Words[0]);
    Ref<Text> text = object ? object->GetBelow<Text>() : nullptr;
    if (!text) throw Error(line.Words[0] + " shows no text");
    // The whole text has to match, including blanks and case.
    if (text->GetText() != line.Words[1]) throw Error(line.Words[0] + " shows \"" + text->GetText() + "\"");
    return Outcome::Done;
}

// Stages 0 to 11 give each of the three devices four frames, 12 to 15 let the layout settle in the
// screen's own shape, and 16 reports. The faults are thrown only then, so a failure leaves the
// next step with the usual screen.
Scenario::Outcome Scenario::Fits(const Line&) {
    static constexpr struct {
        const char* Name;
        ScreenShape Shape;
    } devices[] = {{"a wide screen", {1366, 768}},
                   {"a phone", {2400, 1080, {110, 0, 2290, 1080}}},
                   {"a tablet", {2048, 1536}}};
    // The layout gets a few frames after each change of the screen's shape.
    constexpr int Frames = 4, Last = Frames * static_cast<int>(std::size(devices));
    Screen& screen = Screen::Current();
    if (_stage == 0) _ownShape = screen.Shape(), _misfits.clear();
    const int stage = _stage++;
    if (stage == Last) screen.SetShape(_ownShape);
    if (stage >= Last) {
        if (stage < Last + Frames) return Outcome::GoesOn;
        if (_misfits.empty()) return Outcome::Done;
        std::string all = "in " + EnumName(Device::Current().Language);
        for (const auto& [misfit, where] : _misfits) all += "\n  " + misfit + where;
        throw Error(all);
    }
    // Stages 4 to 7 belong to the phone: its shape is set at 4, and the misfits are sought at 7,
    // the last of its frames.
    const auto& device = devices[stage / Frames];
    if (stage % Frames == 0) screen.SetShape(device.Shape);
    if (stage % Frames < Frames - 1) return Outcome::GoesOn;
    // The same fault on several screens makes one entry, whose value grows from " on a wide
    // screen" to " on a wide screen, a phone".
    for (const std::string& misfit : FindMisfits())
        _misfits[misfit] += std::string(_misfits[misfit].empty() ? " on " : ", ") + device.Name;
    return Outcome::GoesOn;
}

Scenario::Outcome Scenario::Shot(const Line& line) {
    Renderer::Current().Shot(line.Words[0]);
    return Outcome::Done;
}

// Lists only what a tap would reach now. The points are those of the picture, so one can be given
// to "point" as it is logged.
Scenario::Outcome Scenario::Look(const Line&) {
    ForAllActive([&](Object& object) {
        const bool isButton = object.Get<TakesClicks>() || object.Get<TakesPresses>();
        if (!isButton && !object.Get<Collider>()) return;
        const TapPlace place = Input::Current().FindTapPlace(object);
        if (!place.Arrives) return;
        Ref<Text> label = object.GetBelow<Text>();
        const Vec2 point = InPicture(place.Point);
        Console::Log(
            Format("{0} at {1:0} {2:0} {3}", object.Path(), point.X, point.Y, label ? label->GetText() : ""));
    });
    return Outcome::Done;
}

// Belongs before the step that brings the error about, since the words are announced here in
// advance.
Scenario::Outcome Scenario::AnnounceError(const Line& line) {
    ErrorWatch::Current().Announce(line.Words[0]);
    return Outcome::Done;
}

Scenario::Outcome Scenario::Quit(const Line&) {
    // Step's loop ends on this flag right after the step, and nothing clears it again.
    _quits = true;
    return Outcome::Done;
}

}  // namespace Engine
