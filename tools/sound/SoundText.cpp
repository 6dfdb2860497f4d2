/*
 * Turns an indented text file into a tree of SoundLines, and keeps account of which options their
 * users ask for. The typed readers all go through Find, which marks an option as used and
 * remembers the name. That is why CheckOptions can tell a misspelt option from a known one, but
 * only after everything has been read. Errors carry the file and line that each SoundLine took
 * along when it was read.
 */
#include "tools/sound/SoundText.h"

#include <fstream>
#include <sstream>

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Tools {

void SoundLine::Fail(const std::string& why) const {
    throw Engine::Error((_file ? *_file : "") + ":" + std::to_string(_number) + ": " + why);
}

const std::string& SoundLine::Word(size_t index, const char* missing) const {
    if (index >= Words.size()) Fail(std::string("here should be ") + missing);
    return Words[index];
}

// Remembers the name even if the option is absent, for the list of known options in CheckOptions.
// Of two options with the same name only the first is found; the second stays unused, so
// CheckOptions rejects the line.
const SoundLine::Option* SoundLine::Find(std::string_view name) const {
    if (std::ranges::find(_asked, name) == _asked.end()) _asked.emplace_back(name);
    for (const Option& option : _options) {
        if (option.Name != name) continue;
        option.Used = true;
        return &option;
    }
    return nullptr;
}

bool SoundLine::Has(std::string_view option) const {
    // Counts as reading the option, so whatever its value is, CheckOptions accepts it.
    return Find(option);
}

std::string SoundLine::Text(std::string_view option, std::string_view otherwise) const {
    const Option* found = Find(option);
    return found ? found->Value : std::string(otherwise);
}

float SoundLine::ToNumber(std::string_view text) const {
    float value = 0;
    if (!Engine::TryParse(text, value)) Fail("\"" + std::string(text) + "\" is not a number");
    return value;
}

float SoundLine::Number(std::string_view option, float otherwise, float least, float most) const {
    const Option* found = Find(option);
    if (!found) return otherwise;
    float value = ToNumber(found->Value);
    // Written so that a NaN fails too. `otherwise` is returned above without being checked against
    // the range.
    if (value >= least && value <= most) return value;
    std::ostringstream why;
    why << option << " must lie between " << least << " and " << most;
    Fail(why.str());
}

std::vector<float> SoundLine::Numbers(std::string_view option, std::vector<float> otherwise) const {
    const Option* found = Find(option);
    if (!found) return otherwise;
    std::vector<std::string_view> parts = Engine::Split(found->Value, ':');
    // With {1, 2, 3} as `otherwise`, "4:0.5" gives {4, 0.5, 3}. A longer list makes the result
    // longer, so callers can get more numbers than they passed in.
    if (parts.size() > otherwise.size()) otherwise.resize(parts.size());
    for (size_t i = 0; i < parts.size(); ++i) otherwise[i] = ToNumber(parts[i]);
    return otherwise;
}

void SoundLine::CheckOptions() const {
    for (const Option& option : _options) {
        if (option.Used) continue;
        std::string known;
        for (const std::string& name : _asked) known += (known.empty() ? "" : ", ") + name;
        Fail("\"" + option.Name + "\" means nothing here" + (known.empty() ? "" : "; known are " + known));
    }
    for (const SoundLine& line : Below) line.CheckOptions();
}

// The example in the header gives "sound Coin loudness=-22 {Glockenspiel B5:0.07 E6:0.4 {}}".
// Comments, spacing and line numbers leave no trace, so changing them doesn't cause a sound to be
// made again. The braces keep the nesting distinguishable.
std::string SoundLine::WholeText() const {
    std::string text;
    for (const std::string& word : Words) text += word + ' ';
    for (const Option& option : _options) text += option.Name + '=' + option.Value + ' ';
    text += '{';
    for (const SoundLine& line : Below) text += line.WholeText();
    return text + '}';
}

std::vector<SoundLine> ReadSoundFile(const std::filesystem::path& path) {
    std::ifstream in(path);
    if (!in) throw Engine::Error(path.string() + ": can't be opened");
    auto file = std::make_shared<const std::string>(path.string());

    // Stands in as parent of the lines without indentation. Its indentation of -1 is below any
    // real one, so it is never popped.
    SoundLine top;
    // The line read last and its parents, each with its indentation.
    std::vector<std::pair<int, SoundLine*>> above{{-1, &top}};
    std::string text;
    for (int number = 1; std::getline(in, text); ++number) {
        SoundLine line;
        line._file = file;
        line._number = number;
        size_t indent = text.find_first_not_of(' ');
        if (indent == std::string::npos) continue;
        if (text[indent] == '\t') line.Fail("indent with blanks, not with tabs");
        std::istringstream words(text);
        // Only a "#" that stands alone begins a comment; a word such as "F#4" stays whole.
        for (std::string word; words >> word && word != "#";) {
            // Splits at the first "=", so "a=b=c" is the option "a" with the value "b=c".
            size_t equals = word.find('=');
            if (equals == std::string::npos)
                line.Words.push_back(word);
            else
                line._options.push_back({word.substr(0, equals), word.substr(equals + 1)});
        }
        if (line.Words.empty() && line._options.empty()) continue;
        if (line.Words.empty()) line.Fail("an option needs something that it belongs to");
        while (above.back().first >= static_cast<int>(indent)) above.pop_back();
        // After indentations 0, 4 and 8, a line at 4 pops 8 and 4 and goes below the one at 0.
        // Adding to `Below` may move the earlier children, but those have just been popped, so the
        // pointers left in `above` stay valid.
        SoundLine* parent = above.back().second;
        parent->Below.push_back(std::move(line));
        above.emplace_back(static_cast<int>(indent), &parent->Below.back());
    }
    return std::move(top.Below);
}

}  // namespace Tools
