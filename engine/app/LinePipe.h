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

    // The next line; absent when no whole line is there yet. With `waits`, it is absent only when no line
    // will come.
    std::optional<std::string> Next(bool waits);
    // Whether no further line comes. A named pipe doesn't end, because others can write to it at any time.
    bool HasEnded() const { return _ended && _text.empty(); }

private:
    int _file;
    bool _ended = false;
    std::string _text;
};

}  // namespace Engine
