// Reads the text files that describe sounds. A line has words, name=value options, and the lines that are
// indented below it.
//
//     sound Coin loudness=-22                  # a comment begins with "# "
//         Glockenspiel  B5:0.07 E6:0.4
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Tools {

class SoundLine {
public:
    std::vector<std::string> Words;
    std::vector<SoundLine> Below;

    // Throws an Error that begins with file and line.
    [[noreturn]] void Fail(const std::string& why) const;

    // Throws when the word is missing; `missing` says what should stand there.
    const std::string& Word(size_t index, const char* missing) const;
    bool Has(std::string_view option) const;
    std::string Text(std::string_view option, std::string_view otherwise = {}) const;
    float Number(std::string_view option, float otherwise, float least = -1e9f, float most = 1e9f) const;
    // Reads "4:0.5:2". Numbers that are missing at the end are taken from `otherwise`.
    std::vector<float> Numbers(std::string_view option, std::vector<float> otherwise) const;
    // Throws when an option of this line or of `Below` was never read, such as a misspelt one.
    void CheckOptions() const;

    // Returns all words and options of the line and of `Below`, to tell whether they have changed.
    std::string WholeText() const;

    float ToNumber(std::string_view text) const;

private:
    friend std::vector<SoundLine> ReadSoundFile(const std::filesystem::path& file);
    struct Option {
        std::string Name, Value;
        mutable bool Used = false;
    };
    const Option* Find(std::string_view name) const;

    std::shared_ptr<const std::string> _file;
    int _number = 0;
    std::vector<Option> _options;
    mutable std::vector<std::string> _asked;
};

std::vector<SoundLine> ReadSoundFile(const std::filesystem::path& file);

}  // namespace Tools
