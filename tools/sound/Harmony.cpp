/*
 * Turns a chord's name into semitone offsets from a table, then answers which pitches play it. A
 * name is cut into root, quality and an optional bass after a slash, and the quality selects a row
 * of the table. The position of a tone in its row carries meaning: the scale steps and the choice
 * of voices both go by index. Voicing tries the inversions in ten octaves, close and open, and
 * keeps the cheapest one that fits the range.
 */
#include "tools/sound/Harmony.h"

namespace Tools {

// `Tones` are semitones above the root: first the root, then the third or what replaces it, then
// the fifth, then mostly a sixth or seventh, then a ninth or thirteenth. Keep this order in new
// rows, since `Step` and `LayOut` pick tones by index.
struct Quality {
    std::string_view Name;
    std::vector<int> Tones;
};

// The table is built at the first call. The empty name is the plain major chord, as in "C".
static const std::vector<Quality>& Qualities() {
    static const std::vector<Quality> all = {{"", {0, 4, 7}},
                                             {"m", {0, 3, 7}},
                                             {"dim", {0, 3, 6}},
                                             {"aug", {0, 4, 8}},
                                             {"sus2", {0, 2, 7}},
                                             {"sus4", {0, 5, 7}},
                                             {"6", {0, 4, 7, 9}},
                                             {"m6", {0, 3, 7, 9}},
                                             {"7", {0, 4, 7, 10}},
                                             {"maj7", {0, 4, 7, 11}},
                                             {"m7", {0, 3, 7, 10}},
                                             {"mmaj7", {0, 3, 7, 11}},
                                             {"dim7", {0, 3, 6, 9}},
                                             {"m7b5", {0, 3, 6, 10}},
                                             {"7sus4", {0, 5, 7, 10}},
                                             {"7b5", {0, 4, 6, 10}},
                                             {"aug7", {0, 4, 8, 10}},
                                             {"add9", {0, 4, 7, 14}},
                                             {"69", {0, 4, 7, 9, 14}},
                                             {"9", {0, 4, 7, 10, 14}},
                                             {"maj9", {0, 4, 7, 11, 14}},
                                             {"m9", {0, 3, 7, 10, 14}},
                                             {"7b9", {0, 4, 7, 10, 13}},
                                             {"13", {0, 4, 7, 10, 21}},
                                             {"9sus4", {0, 5, 7, 10, 14}}};
    return all;
}

// The index of a letter in `letters` is its semitone above C: E is 4, F is 5. Leaves `at` behind
// the sharps and flats, where the quality begins.
static int ReadClass(const SoundLine& line, std::string_view name, size_t& at) {
    static constexpr std::string_view letters = "C.D.EF.G.A.B";
    // A dot has to be refused first, because `find` would take it for a black key.
    size_t letter = name.empty() || name[0] == '.' ? std::string_view::npos : letters.find(name[0]);
    if (letter == std::string_view::npos) line.Fail("\"" + std::string(name) + "\" is no chord");
    int tone = static_cast<int>(letter);
    for (at = 1; at < name.size() && (name[at] == '#' || name[at] == 'b'); ++at)
        tone += name[at] == '#' ? 1 : -1;
    // Adding 12 keeps "Cb" from going negative: -1 becomes 11. "B#" wraps from 12 to 0.
    return (tone + 12) % 12;
}

Chord ReadChord(const SoundLine& line, std::string_view name) {
    size_t at = 0, slash = name.find('/');
    Chord chord;
    chord.Root = chord.Bass = ReadClass(line, name, at);
    // In "Cm7/G", `at` is 1 and `slash` is 3, which leaves "m7". A slash always starts a bass, so
    // the chord with sixth and ninth is written "C69".
    std::string_view quality = name.substr(at, slash == std::string_view::npos ? slash : slash - at);
    // Overwrites `at`, so the quality must be cut out before this.
    if (slash != std::string_view::npos) chord.Bass = ReadClass(line, name.substr(slash + 1), at);
    for (const Quality& known : Qualities())
        if (known.Name == quality) chord.Tones = known.Tones;
    if (chord.Tones.empty()) line.Fail("\"" + std::string(name) + "\" is no chord");
    return chord;
}

// Counts from 1, and `number` must not be lower. Step 10 of "Cm7" is one octave plus step 3, so 12
// + 3 = 15.
int Chord::Step(int number) const {
    // A major scale with a minor seventh; the chord's own tones replace steps where they differ.
    static constexpr int scale[] = {0, 2, 4, 5, 7, 9, 10};
    int octave = (number - 1) / 7, step = (number - 1) % 7;
    auto own = [&](size_t i) { return i < Tones.size() ? Tones[i] : -1; };
    int tone = scale[step];
    if (step == 2) tone = own(1);
    if (step == 4) tone = own(2);
    // A 9 counts as the seventh just beside a diminished fifth, as in "dim7". In "6" it is a
    // sixth, and step 7 stays 10.
    if (step == 6 && (own(3) == 11 || (own(3) == 9 && own(2) == 6))) tone = own(3);
    if (step == 1 && own(4) == 13) tone = 1;
    return tone + 12 * octave;
}

std::vector<int> LayOut(const Chord& chord, size_t voices, int low, int high,
                        const std::vector<int>& before) {
    // With too few voices for the whole chord, the root is left out first, then the fifth.
    std::vector<int> wanted;
    // The order of the indices is the order of importance. "C7" with three voices keeps 4, 10 and
    // 7 and drops the root.
    for (size_t i : {1u, 3u, 4u, 2u, 0u})
        if (i < chord.Tones.size() && wanted.size() < voices) wanted.push_back(chord.Tones[i] % 12);
    for (int& tone : wanted) tone = (tone + chord.Root) % 12;
    // Once sorted, starting at another tone and going round upwards gives another inversion.
    std::ranges::sort(wanted);

    std::vector<int> best;
    float least = 1e9f;
    for (size_t first = 0; first < wanted.size(); ++first) {
        for (int octave = 0; octave < 10; ++octave) {
            for (bool open : {false, true}) {
                std::vector<int> hand;
                int at = wanted[first] + 12 * octave;
                for (size_t i = 0; i < voices; ++i) {
                    // With more voices than tones this goes round again and doubles tones higher
                    // up. For "C" from E at 64 the hand becomes 64, 67, 72, and its open form 55,
                    // 64, 72.
                    int tone = wanted[(first + i) % wanted.size()];
                    while (i > 0 && (at % 12 != tone || at <= hand.back())) ++at;
                    hand.push_back(at);
                }
                if (open && voices > 2) {  // the second highest tone goes down an octave
                    hand[voices - 2] -= 12;
                    std::ranges::sort(hand);
                }
                // The whole hand must fit. If none does, `best` stays empty.
                if (hand.front() < low || hand.back() > high) continue;
                // The small surcharge prefers the close form when both are about equally near.
                float way = open ? 0.5f : 0;
                // Both lists ascend, so voices are compared by rank. From 60, 64, 67 to "F", the
                // hand 60, 65, 69 moves 3 semitones and 65, 69, 72 moves 15. A voice without a
                // predecessor is measured from the middle of the range.
                for (size_t i = 0; i < hand.size(); ++i) {
                    float from = i < before.size() ? static_cast<float>(before[i])
                                                   : static_cast<float>(low + high) / 2;
                    way += std::abs(static_cast<float>(hand[i]) - from);
                    // A weak pull to the middle, which keeps a long row of chords from drifting to
                    // an edge.
                    way += 0.15f * std::abs(static_cast<float>(hand[i]) - static_cast<float>(low + high) / 2);
                    // Avoids a semitone inside the chord, which sounds harsh.
                    if (i > 0 && hand[i] - hand[i - 1] == 1) way += 15;
                }
                if (way < least) least = way, best = hand;
            }
        }
    }
    return best;
}

}  // namespace Tools
