/*
 * Turns parsed lines of text into scores, whose parts hold notes with times in seconds and pitches
 * in semitones. An effect is read line by line, straight into notes, which may then be scattered
 * and repeated. Music takes more passes: sections are gathered as bars, then lined up in the order
 * of playing to give one timeline of bars and chords, and only then do the words of each part
 * become notes against that timeline. Positions in music stay in beats until that last pass.
 * Random choices are seeded from names, so the same text gives the same score.
 */
#include "tools/sound/Score.h"

#include <deque>

#include "engine/core/Text.h"
#include "tools/sound/Dsp.h"

namespace Tools {

static constexpr float Plain = 0.8f, Accent = 1, Soft = 0.5f;

// Hashes the text with FNV-1a, so that a name leads to the same random choices in each run. The
// product is meant to wrap around, and the cast keeps letters outside ASCII from giving another
// hash where char is signed.
static uint32_t SeedOf(std::string_view text) {
    uint32_t hash = 2166136261u;
    for (char c : text) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
    return hash;
}

// Removes a closing "!" (loud) or "?" (soft) from a note, and returns the note's level.
static float TakeLevel(std::string& note) {
    float level = note.ends_with('!') ? Accent : note.ends_with('?') ? Soft : Plain;
    if (level != Plain) note.pop_back();
    return level;
}

static const Instrument& FindPlayer(const SoundLine& line, const std::string& name, const Players& players) {
    const Instrument* player = players(name);
    if (!player) line.Fail("there is no instrument \"" + name + "\"");
    return *player;
}

static void ReadPlace(const SoundLine& line, Part& part) {
    part.Line = &line;
    part.Decibels = line.Number("level", 0, -60, 20);
    part.Pan = line.Number("pan", 0, -1, 1);
    part.Room = line.Number("room", 0, 0, 2);
}

// ---- Effects -----------------------------------------------------------------------------------------

// "C4>G4:0.2" glides for 0.2 seconds, "C4+E4" plays two notes together, ".:0.1" is a pause. A length holds
// until the next one.
static std::vector<Note> ReadNotes(const SoundLine& line, const Instrument& player) {
    // "C4:0.1 E4 .:0.3 x" gives notes at 0, 0.1 and 0.5 seconds: E4 takes over the length 0.1, and
    // x the 0.3 of the pause before it.
    std::vector<Note> notes;
    float time = 0, length = 0.2f;
    for (size_t i = 1; i < line.Words.size(); ++i) {
        std::string word = line.Words[i];
        // The mark stands at the very end, behind a length, as in "C4:0.2!", so it must go before
        // the number is read.
        float level = TakeLevel(word);
        if (size_t colon = word.find(':'); colon != std::string::npos) {
            length = line.ToNumber(std::string_view(word).substr(colon + 1));
            if (length <= 0) line.Fail("a note must last longer than 0 seconds");
            word.resize(colon);
        }
        if (word != ".") {
            for (std::string_view tone : Engine::Split(word, '+')) {
                std::vector<std::string_view> ends = Engine::Split(tone, '>');
                // Both ends begin as the instrument's own pitch, so "x>C5" glides from there to
                // C5, while "C4>G4" goes from 60 to 67.
                Note note{time, length, player.OwnPitch(), player.OwnPitch(), level};
                if (ends.front() != "x") note.Pitch = note.Target = ReadPitch(line, ends.front());
                if (ends.size() > 1) note.Target = ReadPitch(line, ends[1]);
                notes.push_back(note);
            }
        }
        time += length;
    }
    if (notes.empty()) line.Fail("here should be notes, such as C4:0.2, or x");
    return notes;
}

// Spreads `perSecond` notes a second over `length` seconds, with random pitches between the lowest and the
// highest of `notes`.
static std::vector<Note> Scatter(const std::vector<Note>& notes, float perSecond, float length, float softest,
                                 uint32_t seed) {
    Noise random(seed);
    auto [low, high] = std::ranges::minmax_element(notes, {}, &Note::Pitch);
    std::vector<Note> all;
    auto count = static_cast<int>(perSecond * length);
    for (int i = 0; i < count; ++i) {
        // Takes length, level and glide from the notes in turn, but not their start. A glide from
        // 60 to 67 that lands on 64 goes to 71. Changing the order in which `random` is called
        // would change the sounds that scatter.
        Note note = notes[static_cast<size_t>(i) % notes.size()];
        float glide = note.Target - note.Pitch;
        // One note in each 1/`perSecond` of a second, so that they are spread evenly.
        note.Start = (static_cast<float>(i) + random.Between(0, 1)) / perSecond;
        note.Pitch = random.Between(low->Pitch, high->Pitch);
        note.Target = note.Pitch + glide;
        note.Level *= std::pow(10.f, random.Between(softest, 0) / 20);
        all.push_back(note);
    }
    return all;
}

Score ReadEffect(const SoundLine& line, const Players& players) {
    Score score;
    score.Name = line.Word(1, "the sound's name");
    for (size_t i = 2; i < line.Words.size(); ++i) {
        if (line.Words[i] == "loop")
            score.Loops = true;
        else if (line.Words[i] == "stereo")
            score.Stereo = true;
        else
            line.Fail("\"" + line.Words[i] + "\" means nothing here; known are loop and stereo");
    }
    score.Length = line.Number("length", 0, 0, 300);
    score.Loudness = line.Number("loudness", -20, -60, 0);
    score.RoomSeconds = line.Number("room", 0.6f, 0.05f, 10);
    if (score.Loops && score.Length <= 0) line.Fail("a loop needs its length");
    if (line.Below.empty()) line.Fail("nothing plays in this sound");

    for (const SoundLine& below : line.Below) {
        Part part;
        part.Player = below.Words[0];
        ReadPlace(below, part);
        std::vector<Note> notes = ReadNotes(below, FindPlayer(below, part.Player, players));
        float at = below.Number("at", 0, 0, 300);
        float softest = below.Number("softest", -12, -60, 0);
        if (float perSecond = below.Number("scatter", 0, 0, 2000); perSecond > 0) {
            // By default this fills the rest of the sound. That is nothing if no length is given
            // or `at` lies behind it, which the check below catches.
            float length = below.Number("for", score.Length - at, 0, 300);
            if (length <= 0) below.Fail("scatter needs to know how long: for=2, or the sound's length");
            notes = Scatter(notes, perSecond, length, softest, SeedOf(score.Name + part.Player));
        }
        // repeat=times:seconds:decibels:semitones
        std::vector<float> again = below.Numbers("repeat", {1, 0, 0, 0});
        // 3:0.5:-6:2 plays the notes three times: as written, then 0.5 seconds later with half the
        // level and 2 semitones higher, then 1 second later with a quarter of it and 4 semitones
        // higher. Each round starts from the unchanged `notes`, so the steps don't pile up.
        for (int i = 0; i < static_cast<int>(again[0]); ++i) {
            for (Note note : notes) {
                auto n = static_cast<float>(i);
                note.Start += at + n * again[1];
                note.Level *= std::pow(10.f, n * again[2] / 20);
                note.Pitch += n * again[3], note.Target += n * again[3];
                part.Notes.push_back(note);
            }
        }
        score.Parts.push_back(std::move(part));
    }
    return score;
}

// ---- Music -------------------------------------------------------------------------------------------

namespace {

// A word of a bar. `Start` and `Length` are shares of the bar.
struct Slot {
    std::string Word;
    // In "C4 - [D4 E4] ." each place is 0.25 long, so D4 starts at 0.5 and E4 at 0.625, both 0.125
    // long.
    float Start, Length;
};
struct Bar {
    std::vector<Slot> Slots;
    const SoundLine* From = nullptr;
    int Shift = 0;  // semitones
};

class BarReader {
public:
    explicit BarReader(const SoundLine& line) : _line(line) {}

    // Reads bars such as "| C4 - [D4 E4] . | % |": words share their bar evenly, words in brackets share one
    // place. A note goes on with "-", "." is a pause, and "%" repeats the bar before.
    std::vector<Bar> Read() {
        std::vector<Bar> bars;
        std::vector<std::string> words;
        auto close = [&] {
            // An empty bar is passed over, so a "|" at the beginning or the end of the line adds
            // nothing.
            if (words.empty()) return;
            if (words.size() == 1 && words[0] == "%") {
                if (bars.empty()) _line.Fail("% repeats the bar before, but there is none");
                bars.push_back(bars.back());
            } else {
                bars.push_back({{}, &_line});
                size_t at = 0;
                Divide(words, at, 0, 1, bars.back().Slots);
            }
            words.clear();
        };
        for (size_t i = 1; i < _line.Words.size(); ++i) {
            std::string word = _line.Words[i];
            if (word == "|") {
                close();
                continue;
            }
            // Splits brackets off, so that "[D4" becomes "[" and "D4", and "E4]]" becomes "E4",
            // "]" and "]".
            for (; word.starts_with('['); word.erase(0, 1)) words.emplace_back("[");
            size_t end = std::min(word.find(']'), word.size());
            words.push_back(word.substr(0, end));
            for (; end < word.size(); ++end) words.emplace_back("]");
        }
        close();
        return bars;
    }

private:
    // Shares `length` evenly among the places of one bracket level and calls itself for inner
    // brackets. `at` is common to all levels: an inner call begins behind its "[" and stops on its
    // "]", which the caller's loop then steps over.
    void Divide(const std::vector<std::string>& words, size_t& at, float start, float length,
                std::vector<Slot>& bar) {
        size_t from = at;
        int places = 0, depth = 0;
        // Counts ahead how many places this level has. An inner "[" counts as one and the words
        // inside it as none; a depth of -1 means that this level's own "]" was reached. "C4 - [D4
        // E4] ." has 4.
        for (size_t i = from; i < words.size() && depth >= 0; ++i) {
            if (words[i] == "]") --depth;
            if (depth == 0 && words[i] != "]") ++places;
            if (words[i] == "[") ++depth;
        }
        float share = length / static_cast<float>(std::max(places, 1));
        for (int place = 0; at < words.size() && words[at] != "]"; ++at, ++place) {
            float here = start + share * static_cast<float>(place);
            if (words[at] != "[") {
                bar.push_back({words[at], here, share});
                continue;
            }
            Divide(words, ++at, here, share, bar);
            if (at >= words.size()) _line.Fail("a bracket isn't closed");
        }
        // Only the outermost call begins at 0. Words left over there mean that it stopped on a "]"
        // without a partner.
        if (from == 0 && at < words.size()) _line.Fail("a bracket is closed that was never opened");
    }

    const SoundLine& _line;
};

// The bars of a part in a section, or the section's chords, where `Part` is "chords".
struct Row {
    std::string Part;
    std::vector<Bar> Bars;
};

struct Section {
    std::string Name;
    std::vector<Row> Rows;

    Row* Find(std::string_view part) {
        for (Row& row : Rows)
            if (row.Part == part) return &row;
        return nullptr;
    }
};

class MusicReader {
public:
    MusicReader(const SoundLine& line, const Players& players) : _line(line), _players(players) {}

    // Works once for each reader, as it gives its score away at the end.
    Score Read() {
        _score.Name = _line.Word(1, "the music's name");
        _score.IsMusic = _score.Stereo = true;
        _score.Loops = _line.Words.size() < 3;
        if (!_score.Loops && _line.Words[2] != "once")
            _line.Fail("\"" + _line.Words[2] + "\" means nothing here; known is once");
        _score.Loudness = _line.Number("loudness", -20, -60, 0);
        _score.RoomSeconds = _line.Number("room", 1.4f, 0.05f, 10);
        _beat = 60 / _line.Number("tempo", 100, 20, 400);
        _beats = _line.Number("beats", 4, 1, 16);
        _swing = _line.Number("swing", 0.5f, 0.5f, 0.8f);

        // A section can name only parts that stand above it, as `parts` holds those read so far.
        // The order is followed after the loop, when all sections are known, so its line may stand
        // anywhere.
        std::vector<const SoundLine*> parts;
        const SoundLine* order = nullptr;
        for (const SoundLine& below : _line.Below) {
            if (below.Words[0] == "part")
                parts.push_back(&below);
            else if (below.Words[0] == "section")
                ReadSection(below, parts);
            else if (below.Words[0] == "order")
                order = &below;
            else
                below.Fail("\"" + below.Words[0] +
                           "\" means nothing here; known are part, section and order");
        }
        if (!order) _line.Fail("the music needs a line that says in which order its sections come");
        LineUp(*order);
        for (const SoundLine* part : parts) ReadPart(*part);
        _score.Length = static_cast<float>(_bars.size()) * _beats * _beat;
        for (const auto& [beat, chord] : _chords) _score.Harmony.emplace_back(Time(beat), chord);
        return std::move(_score);
    }

private:
    // Builds a section from rows of bars, perhaps starting with a copy of an earlier one. Its
    // chords decide how long it is; a part with fewer bars repeats them when it is played, which
    // is why only more bars are an error.
    void ReadSection(const SoundLine& line, const std::vector<const SoundLine*>& parts) {
        Section section;
        if (std::string like = line.Text("like"); !like.empty()) {
            Section* other = FindSection(like);
            if (!other) line.Fail("there is no section \"" + like + "\" above");
            section = *other;
        }
        section.Name = line.Word(1, "the section's name");
        std::vector<std::string> written;
        for (const SoundLine& below : line.Below) {
            const std::string& name = below.Words[0];
            bool known = name == "chords" || std::ranges::any_of(parts, [&](auto* p) {
                             return p->Word(1, "the part's name") == name;
                         });
            if (!known) below.Fail("there is no part \"" + name + "\"");
            std::vector<Bar> bars = BarReader(below).Read();
            // The option `with=Piano` takes the bars of the part "Piano".
            if (std::string with = below.Text("with"); !with.empty()) {
                const Row* other = section.Find(with);
                if (!other) below.Fail("\"" + with + "\" plays nothing above");
                // Copies the bars before a row can be added below, which could leave `other`
                // dangling. Shifts add up if the bars taken over were shifted already.
                bars = other->Bars;
                for (Bar& bar : bars) bar.Shift += static_cast<int>(below.Number("shift", 0, -48, 48));
            }
            Row* row = section.Find(name);
            if (!row) row = &section.Rows.emplace_back(Row{name, {}});
            if (std::ranges::find(written, name) == written.end())
                // The part's first line in this section replaces the bars that "like" took over from another
                // section.
                row->Bars.clear();
            written.push_back(name);
            row->Bars.insert(row->Bars.end(), bars.begin(), bars.end());
        }
        const Row* chords = section.Find("chords");
        if (!chords || chords->Bars.empty()) line.Fail("the section needs its chords");
        for (const Row& row : section.Rows)
            if (row.Bars.size() > chords->Bars.size())
                line.Fail("\"" + row.Part + "\" has more bars than the section has chords");
        _sections.push_back(std::move(section));
    }

    Section* FindSection(std::string_view name) {
        for (Section& section : _sections)
            if (section.Name == name) return &section;
        return nullptr;
    }

    // Writes the sections out one after the other, with an entry in `_bars` for each bar played.
    // With 4 beats to the bar, a chord halfway through the third bar begins at beat (2 + 0.5) * 4
    // = 10. A bar is added after its chords, because until then the size of `_bars` is that bar's
    // number.
    void LineUp(const SoundLine& order) {
        for (size_t i = 1; i < order.Words.size(); ++i) {
            Section* section = FindSection(order.Words[i]);
            if (!section) order.Fail("there is no section \"" + order.Words[i] + "\"");
            const std::vector<Bar>& chords = section->Find("chords")->Bars;
            for (size_t bar = 0; bar < chords.size(); ++bar) {
                for (const Slot& slot : chords[bar].Slots)
                    if (slot.Word != "-")
                        _chords.emplace_back((static_cast<float>(_bars.size()) + slot.Start) * _beats,
                                             ReadChord(*chords[bar].From, slot.Word));
                _bars.emplace_back(section, bar);
            }
        }
        if (_chords.empty()) order.Fail("here should be the names of sections");
        // Makes sure that each beat has a chord, which ChordAt takes for granted.
        if (_chords.front().first > 0) order.Fail("the music must begin with a chord");
    }

    // Finds the last chord that begins at or before the beat; the 0.01 makes up for rounding in
    // shares such as thirds.
    size_t ChordAt(float beat) const {
        size_t at = 0;
        while (at + 1 < _chords.size() && _chords[at + 1].first <= beat + 0.01f) ++at;
        return at;
    }

    // Returns the time of a beat in seconds. In swung music the second half of a beat begins later, but
    // thirds of a beat stay in place.
    float Time(float beat) const {
        // With a swing of 0.6, beat 2.5 becomes 2.6, 2.25 becomes 2.3 and 2.75 becomes 2.8, so
        // each half is stretched or squeezed evenly. Beat 2.9999 counts as 3, so that rounding
        // doesn't leave it in the beat before.
        float whole = std::floor(beat + 0.001f), rest = std::max(beat - whole, 0.f);
        float thirds = rest * 3;
        if (std::abs(thirds - std::round(thirds)) > 0.02f)
            rest = rest < 0.5f ? rest * 2 * _swing : _swing + (rest - 0.5f) * 2 * (1 - _swing);
        return (whole + rest) * _beat;
    }

    // A word of a part at its place in the music, in beats.
    struct Event {
        float Start, End;
        std::string Word;
        const Bar* From;
    };

    // A part's way of playing: the range, how many tones of a chord are played, and the timing.
    struct Manner {
        int Low, High;
        size_t Voices;
        // Strum is the delay between the tones of a chord and Hold the share of its length that a
        // note lasts. Late moves the start by a fixed time, Loose scales a random one. All but
        // Hold are in seconds.
        float Strum, Hold, Late, Loose;
    };

    void ReadPart(const SoundLine& line) {
        Part part;
        const std::string& name = line.Words[1];
        part.Player = line.Word(2, "the part's instrument");
        const Instrument& player = FindPlayer(line, part.Player, _players);
        ReadPlace(line, part);
        const Manner manner = ReadManner(line);
        std::vector<Event> events = EventsOf(name);
        if (manner.Voices > 0) FollowHarmony(events);

        // Draws once for the timing and once for the level of each word, so the tones of a chord
        // stay together. With both names in the seed, a part keeps its small deviations from run
        // to run.
        Noise human(SeedOf(_score.Name + name));
        std::vector<int> hand;
        for (Event& event : events) {
            // The mark must be gone before PitchesOf, which compares whole words.
            float level = TakeLevel(event.Word);
            const char first = event.Word[0];
            if (first == 'X' || first == 'o') level = first == 'X' ? Accent : Soft;
            const std::vector<int> pitches = PitchesOf(event, line, player, manner, hand);

            float start = Time(event.Start), length = (Time(event.End) - start) * manner.Hold;
            start += manner.Late + manner.Loose * human.Next();
            const bool onBeat = std::abs(event.Start - std::round(event.Start)) < 0.01f;
            level *= (onBeat ? 1 : 0.88f) * (1 + 0.1f * human.Next());
            for (size_t i = 0; i < pitches.size(); ++i) {
                const auto tone = static_cast<float>(pitches[i]);
                // Soft strokes go from the highest tone down to the lowest.
                const auto turn = static_cast<float>(first == 'o' ? pitches.size() - 1 - i : i);
                // An early or loose start could fall before 0, where RecordPart has no index. With
                // 3 tones and a strum of 0.02, "x" delays them by 0, 0.02 and 0.04 seconds, "o" by
                // 0.04, 0.02 and 0.
                part.Notes.push_back({std::max(start, 0.f) + manner.Strum * turn, length, tone, tone, level});
            }
        }
        _score.Parts.push_back(std::move(part));
    }

    static Manner ReadManner(const SoundLine& line) {
        auto pitch = [&](std::string_view option, int otherwise) {
            return line.Has(option) ? static_cast<int>(ReadPitch(line, line.Text(option))) : otherwise;
        };
        return {pitch("low", 48),
                pitch("high", 79),
                static_cast<size_t>(line.Number("voices", 0, 0, 8)),
                line.Number("strum", 0, 0, 0.2f),
                line.Number("hold", 0.95f, 0.02f, 2),
                line.Number("late", 0, -0.1f, 0.1f),
                line.Number("loose", 0.005f, 0, 0.1f)};
    }

    std::vector<Event> EventsOf(const std::string& part) const {
        std::vector<Event> events;
        for (size_t i = 0; i < _bars.size(); ++i) {
            auto [section, bar] = _bars[i];
            const Row* row = section->Find(part);
            if (!row || row->Bars.empty()) continue;
            // `bar` counts within the section, so a pattern of 2 bars plays 4 times in a section
            // of 8 and starts anew with each section.
            const Bar& played = row->Bars[bar % row->Bars.size()];
            for (const Slot& slot : played.Slots) {
                float start = (static_cast<float>(i) + slot.Start) * _beats,
                      end = start + slot.Length * _beats;
                // Lengthens the last event only if it ends right here, so a note can be held
                // across a bar line, while "-" after a pause stays silent.
                if (slot.Word == "-") {
                    if (!events.empty() && std::abs(events.back().End - start) < 0.01f)
                        events.back().End = end;
                } else if (slot.Word != ".") {
                    events.push_back({start, end, slot.Word, &played});
                }
            }
        }
        return events;
    }

    // Splits held chords where the harmony changes.
    void FollowHarmony(std::vector<Event>& events) const {
        // A stroke from beat 0 to 8 over chords at 0, 4 and 6 becomes 0 to 4, 4 to 6 and 6 to 8.
        // The rest goes right behind the event, so the next round can split it again and the
        // events stay in order. A change within 0.01 beats of the end is left alone.
        for (size_t i = 0; i < events.size(); ++i) {
            size_t next = ChordAt(events[i].Start) + 1;
            if (next >= _chords.size() || _chords[next].first > events[i].End - 0.01f ||
                !IsStroke(events[i].Word))
                continue;
            Event rest = events[i];
            events[i].End = rest.Start = _chords[next].first;
            events.insert(events.begin() + static_cast<ptrdiff_t>(i) + 1, rest);
        }
    }

    // `hand` keeps the pitches of the part's last chord, so that the next one can be near them.
    std::vector<int> PitchesOf(const Event& event, const SoundLine& line, const Instrument& player,
                               const Manner& manner, std::vector<int>& hand) const {
        const size_t at = ChordAt(event.Start);
        const Chord& chord = _chords[at].second;
        const char first = event.Word[0];
        if (IsStroke(event.Word)) {
            if (manner.Voices == 0) return {static_cast<int>(player.OwnPitch())};
            // Gives the last chord's pitches to LayOut and keeps the new ones for the next stroke;
            // other words leave `hand` as it is.
            hand = LayOut(chord, manner.Voices, manner.Low, manner.High, hand);
            if (hand.empty()) line.Fail("there is no room for the chord between low and high");
            return hand;
        }
        if (event.Word == "^" || event.Word == "v") {  // a semitone below or above the next chord's bass
            // After the last chord comes the first again, as in a loop.
            const Chord& next = _chords[(at + 1) % _chords.size()].second;
            return {Lowest(next.Bass, manner.Low) + (first == 'v' ? 1 : -1)};
        }
        if (first >= '1' && first <= '9')
            return {StepOf(chord, event.Word, manner.Low, manner.High, *event.From->From)};
        std::vector<int> pitches;
        // Only written pitches are shifted; steps and strokes follow the chords instead.
        for (std::string_view tone : Engine::Split(event.Word, '+'))
            pitches.push_back(static_cast<int>(ReadPitch(*event.From->From, tone)) + event.From->Shift);
        return pitches;
    }

    static bool IsStroke(std::string_view word) { return word == "x" || word == "X" || word == "o"; }
    // Finds the lowest pitch from `low` up that is whole octaves away from `tone`: 43 with a `low`
    // of 48 gives 55. The added 12 is needed because % can give a negative rest.
    static int Lowest(int tone, int low) { return low + ((tone - low) % 12 + 12) % 12; }

    // "5" is the chord's fifth, "5'" the fifth an octave higher and "5," an octave lower, as far as the range
    // from `low` to `high` allows.
    static int StepOf(const Chord& chord, std::string word, int low, int high, const SoundLine& line) {
        int octaves = 0;
        for (; word.ends_with('\'') || word.ends_with(','); word.pop_back())
            octaves += word.back() == '\'' ? 1 : -1;
        int number = static_cast<int>(line.ToNumber(word));
        // Step 1 is the bass, which can differ from the root; the others count from the root. With
        // the root at 48 and a step of 7 semitones, "5" is 55 and "5'" is 67.
        int pitch = number == 1 ? Lowest(chord.Bass, low) : Lowest(chord.Root, low) + chord.Step(number);
        // The lower limit wins over the upper one: between 48 and 52 a pitch of 55 stays, as 43
        // would be too low.
        pitch += 12 * octaves;
        while (pitch > high && pitch - 12 >= low) pitch -= 12;
        while (pitch < low) pitch += 12;
        return pitch;
    }

    const SoundLine& _line;
    const Players& _players;
    Score _score;
    // `_beat` is the length of a beat in seconds, `_beats` the number of beats in a bar, and
    // `_swing` the share of a beat after which its second half begins.
    float _beat = 0.6f, _beats = 4, _swing = 0.5f;
    // A deque leaves its elements in place when one is added at the end, so pointers to sections,
    // as in `_bars`, stay valid.
    std::deque<Section> _sections;
    std::vector<std::pair<Section*, size_t>> _bars;
    std::vector<std::pair<float, Chord>> _chords;  // chords, each with the beat at which it begins
};

}  // namespace

Score ReadMusic(const SoundLine& line, const Players& players) {
    return MusicReader(line, players).Read();
}

}  // namespace Tools
