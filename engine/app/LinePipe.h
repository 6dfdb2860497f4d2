// Reads lines from a pipe while others still write them.
#pragma once

#include <optional>
#include <string>

namespace Engine {

class LinePipe {
public:
    static bool IsPipe(const std::string& path);

    explicit LinePipe(const std::string& path);
    ~LinePipe();
    LinePipe(const LinePipe&) = delete;

    // The next line; absent when no whole line is there yet, or none will come. With `waits` it waits for one.
    std::optional<std::string> Next(bool waits);
    // Whether no further line comes. Always false for a named pipe, because others can write to it at any time.
    bool HasEnded() const { return _ended && _text.empty(); }

private:
    int _file;
    bool _ended = false;
    std::string _text;  // read, but not yet taken
};

}  // namespace Engine
