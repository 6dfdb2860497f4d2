#include "engine/app/Scenario.h"

#include "engine/core/Text.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/text/Text.h"
#include "engine/time/Clock.h"

namespace Engine {

static constexpr float Patience = 60;
static constexpr int DragFrames = 12;
static constexpr float ReferenceHeight = 1536;

struct Scenario::Verb {
    std::string_view Name;
    size_t Words;
    Outcome (Scenario::*Do)(const Line& line);
};

const Scenario::Verb Scenario::Verbs[] = {
    {"scene", 1, &Scenario::WaitForScene},
    {"wait", 1, &Scenario::WaitForObject},
    {"tap", 1, &Scenario::Tap},
    {"taps", 2, &Scenario::Taps},
    {"drag", 3, &Scenario::Drag},
    {"back", 0, &Scenario::Back},
    {"run", 1, &Scenario::Run},
    {"expect", 1, &Scenario::Expect},
    {"absent", 1, &Scenario::Absent},
    {"text", 2, &Scenario::ExpectText},
    {"shot", 1, &Scenario::Shot},
    {"quit", 0, &Scenario::Quit},
};

// Splits at blanks; a text in quotes is one word.
static std::vector<std::string> SplitWords(std::string_view line) {
    std::vector<std::string> words;
    while (!(line = Trim(line)).empty() && line[0] != '#') {
        bool quoted = line[0] == '"';
        size_t end = quoted ? line.find('"', 1) : line.find_first_of(" \t");
        if (end == line.npos) {
            if (quoted) throw Error("a quote is never closed");
            end = line.size();
        }
        words.emplace_back(line.substr(quoted, end - quoted));
        line.remove_prefix(std::min(end + quoted, line.size()));
    }
    return words;
}

Scenario::Scenario(std::string path, std::string_view text) : _path(std::move(path)) {
    int number = 0;
    for (std::string_view raw : Split(text, '\n')) {
        ++number;
        auto fail = [&](const std::string& why) { return Error(Format("{0}:{1}: {2}", _path, number, why)); };
        std::vector<std::string> words;
        try {
            words = SplitWords(raw);
        } catch (const Error& fault) {
            throw fail(fault.what());
        }
        if (words.empty()) continue;
        auto verb = std::find_if(std::begin(Verbs), std::end(Verbs),
                                 [&](const Verb& v) { return v.Name == words[0]; });
        if (verb == std::end(Verbs)) throw fail("there is no step \"" + words[0] + "\"");
        if (words.size() != verb->Words + 1)
            throw fail(Format("\"{0}\" takes {1} words", words[0], verb->Words));
        _lines.push_back({number, words[0], {words.begin() + 1, words.end()}});
    }
}

Scenario::State Scenario::Step() {
    while (!_quits && _next < _lines.size()) {
        const Line& line = _lines[_next];
        if (_stepStarted < 0) _stepStarted = Clock::Current().Now();
        auto verb = std::find_if(std::begin(Verbs), std::end(Verbs),
                                 [&](const Verb& v) { return v.Name == line.Verb; });
        Outcome outcome;
        try {
            outcome = (this->*verb->Do)(line);
        } catch (const std::exception& fault) {
            _failure = Format("{0}:{1}: {2}: {3}", _path, line.Number, line.Verb, fault.what());
            return State::Failed;
        }
        if (outcome == Outcome::GoesOn) return State::Running;
        ++_next;
        _stepStarted = -1;
        _stage = 0;
        if (outcome == Outcome::DoneNextFrame) return State::Running;
    }
    return State::Passed;
}

float Scenario::TimeInStep() const {
    return Clock::Current().Now() - _stepStarted;
}

void Scenario::CheckPatience(const std::string& why) const {
    if (TimeInStep() > Patience) throw Error(Format("after {0} s {1}", static_cast<int>(Patience), why));
}

Scenario::Outcome Scenario::WaitForScene(const Line& line) {
    Ref<Scene> active = Scenes::Current().Active();
    if (active && active->Name() == line.Words[0] && !Scenes::Current().IsBusy()) return Outcome::Done;
    CheckPatience("the active scene is " + (active ? active->Name() : "none"));
    return Outcome::GoesOn;
}

Scenario::Outcome Scenario::WaitForObject(const Line& line) {
    Ref<Object> object = Scenes::Current().FindObject(line.Words[0]);
    TapPlace place;
    if (object) place = Input::Current().FindTapPlace(*object);
    if (place.Arrives) return Outcome::Done;
    CheckPatience(line.Words[0] + (object ? " " + place.WhyNot : " is not there"));
    return Outcome::GoesOn;
}

Vec2 Scenario::PlaceToTap(const std::string& name) {
    Ref<Object> object = Scenes::Current().FindObject(name);
    if (!object) throw Error("there is no " + name);
    TapPlace place = Input::Current().FindTapPlace(*object);
    if (!place.Arrives) throw Error(name + " " + place.WhyNot);
    return place.Point;
}

Scenario::Outcome Scenario::Tap(const Line& line) {
    if (_stage++ == 0) {
        Input::Current().Press(PlaceToTap(line.Words[0]));
        return Outcome::GoesOn;
    }
    Input::Current().Release();
    return Outcome::DoneNextFrame;
}

Scenario::Outcome Scenario::Taps(const Line& line) {
    int count;
    if (!TryParse(line.Words[1], count)) throw Error("the count is no number");
    if (_stage == 0) _point = PlaceToTap(line.Words[0]);
    if (_stage++ % 2 == 0) {
        Input::Current().Press(_point);
        return Outcome::GoesOn;
    }
    Input::Current().Release();
    return _stage == 2 * count ? Outcome::DoneNextFrame : Outcome::GoesOn;
}

Scenario::Outcome Scenario::Drag(const Line& line) {
    Vec2 way;
    if (!TryParse(line.Words[1], way.X) || !TryParse(line.Words[2], way.Y))
        throw Error("the way is no number");
    way = way * (static_cast<float>(Screen::Current().Height()) / ReferenceHeight);
    if (_stage == 0) {
        _point = PlaceToTap(line.Words[0]);
        Input::Current().Press(_point);
    } else if (_stage <= DragFrames) {
        Input::Current().MoveTo(_point + way * (static_cast<float>(_stage) / DragFrames));
    } else {
        Input::Current().Release();
        return Outcome::DoneNextFrame;
    }
    ++_stage;
    return Outcome::GoesOn;
}

Scenario::Outcome Scenario::Back(const Line&) {
    Input::Current().Back();
    return Outcome::DoneNextFrame;
}

Scenario::Outcome Scenario::Run(const Line& line) {
    float seconds;
    if (!TryParse(line.Words[0], seconds)) throw Error("the time is no number");
    return TimeInStep() >= seconds ? Outcome::Done : Outcome::GoesOn;
}

static bool IsVisible(const std::string& name) {
    Ref<Object> object = Scenes::Current().FindObject(name);
    return object && object->IsActive();
}

Scenario::Outcome Scenario::Expect(const Line& line) {
    if (!IsVisible(line.Words[0])) throw Error(line.Words[0] + " is not to be seen");
    return Outcome::Done;
}

Scenario::Outcome Scenario::Absent(const Line& line) {
    if (IsVisible(line.Words[0])) throw Error(line.Words[0] + " is there");
    return Outcome::Done;
}

Scenario::Outcome Scenario::ExpectText(const Line& line) {
    Ref<Object> object = Scenes::Current().FindObject(line.Words[0]);
    Ref<Text> text = object ? object->GetBelow<Text>() : nullptr;
    if (!text) throw Error(line.Words[0] + " shows no text");
    if (text->GetText() != line.Words[1]) throw Error(line.Words[0] + " shows \"" + text->GetText() + "\"");
    return Outcome::Done;
}

Scenario::Outcome Scenario::Shot(const Line& line) {
    Renderer::Current().Shot(line.Words[0]);
    return Outcome::Done;
}

Scenario::Outcome Scenario::Quit(const Line&) {
    _quits = true;
    return Outcome::Done;
}

}  // namespace Engine
