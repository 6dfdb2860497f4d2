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

    // The next line, if there is one yet. With `waits` it waits for one until the pipe ends.
    std::optional<std::string> Next(bool waits);
    // Whether Next has come to the end of the pipe.
    bool HasEnded() const { return _ended && _text.empty(); }

private:
    int _file;
    bool _ended = false;
    std::string _text;
};

}  // namespace Engine
