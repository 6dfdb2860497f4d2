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

    // Absent when no whole line is there yet, or none will come. Waits for one on request.
    std::optional<std::string> Next(bool waits);
    // A pipe with a name never ends, since somebody else can write to it at any time.
    bool HasEnded() const { return _ended && _text.empty(); }

private:
    int _file;
    bool _ended = false;
    std::string _text;  // read, but not yet taken
};

}  // namespace Engine
