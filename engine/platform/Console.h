// The log for developers. Lines may come from any thread.
#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

enum class ConsoleLevel { Plain, Warning, Error };

struct ConsoleLine {
    ConsoleLevel Level = ConsoleLevel::Plain;
    std::string Text;
    std::string About;  // what the line is about, such as the path of an object; often empty
};

class Console {
public:
    static void Log(std::string_view text, std::string_view about = {});
    static void Warning(std::string_view text, std::string_view about = {});
    static void Error(std::string_view text, std::string_view about = {});
    static void Write(ConsoleLine line);

    // Called with every line on the thread that wrote the line, except for lines written inside a notice.
    using Notice = std::function<void(const ConsoleLine&)>;
    static void SetNotice(Notice notice);
};

// Keeps console lines instead of printing them. Of several captures the newest gets the lines.
class ConsoleCapture {
public:
    ConsoleCapture();
    ~ConsoleCapture();
    ConsoleCapture(const ConsoleCapture&) = delete;

    std::vector<ConsoleLine> Lines() const;
    int Count(ConsoleLevel level) const;
    bool Has(std::string_view part) const;
    void Clear();

private:
    friend class Console;

    mutable std::mutex _lock;
    std::vector<ConsoleLine> _lines;
    ConsoleCapture* _outer;
};

}  // namespace Engine
