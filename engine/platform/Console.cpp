/*
 * Takes log lines from all threads, keeps or prints each one, and passes it on to the watches and
 * the notice. One mutex guards the shared lists, and it is released before any function is called,
 * so such a function may itself log, or add and remove watches.
 */
#include "engine/platform/Console.h"

#include <algorithm>
#include <cstdio>

#include "engine/platform/ConsoleWatch.h"

namespace Engine {

namespace {

using SharedNotice = std::shared_ptr<const Console::Notice>;

std::mutex Lock;  // guards the three below
SharedNotice CurrentNotice;
std::vector<SharedNotice> Watches;
ConsoleCapture* CurrentCapture = nullptr;

// One flag per thread: while a notice runs on one thread, lines from other threads are still
// passed on.
thread_local bool Noticing = false;

}  // namespace

void Console::Log(std::string_view text, std::string_view about) {
    Write({ConsoleLevel::Plain, std::string(text), std::string(about)});
}
void Console::Warning(std::string_view text, std::string_view about) {
    Write({ConsoleLevel::Warning, std::string(text), std::string(about)});
}
void Console::Error(std::string_view text, std::string_view about) {
    Write({ConsoleLevel::Error, std::string(text), std::string(about)});
}

void Console::Write(ConsoleLine line) {
    std::vector<SharedNotice> notices;
    {
        std::lock_guard guard(Lock);
        // The copies share ownership, so a function stays alive during the calls below even if its
        // watch ends meanwhile.
        notices = Watches;
        notices.push_back(CurrentNotice);
        if (CurrentCapture) {
            // Lock is taken before a capture's own lock, and nothing here takes them the other way
            // round, which would risk a deadlock. Holding Lock also keeps the capture from being
            // destroyed meanwhile.
            std::lock_guard inner(CurrentCapture->_lock);
            CurrentCapture->_lines.push_back(line);
        } else {
            // Indexed by ConsoleLevel, so the order must match the enum. A warning about "A/B" is
            // printed as "warning: [A/B] text".
            constexpr const char* Marks[] = {"", "warning: ", "error: "};
            std::string text = Marks[int(line.Level)];
            if (!line.About.empty()) text += "[" + line.About + "] ";
            text += line.Text + "\n";
            FILE* out = line.Level == ConsoleLevel::Plain ? stdout : stderr;
            std::fwrite(text.data(), 1, text.size(), out);
            std::fflush(out);
        }
    }
    // A line written inside a notice has been printed or captured by now, but isn't passed on, as
    // that could go on without end.
    if (Noticing) return;
    // The destructor resets the flag even when a notice throws.
    struct Inside {
        Inside() { Noticing = true; }
        ~Inside() { Noticing = false; }
    } inside;
    for (const SharedNotice& notice : notices)
        if (notice && *notice) (*notice)(line);
}

ConsoleWatch::ConsoleWatch(Console::Notice notice)
    : _notice(std::make_shared<const Console::Notice>(std::move(notice))) {
    std::lock_guard guard(Lock);
    Watches.push_back(_notice);
}
ConsoleWatch::~ConsoleWatch() {
    std::lock_guard guard(Lock);
    std::erase(Watches, _notice);
}

void Console::SetNotice(Notice notice) {
    auto fresh = std::make_shared<const Notice>(std::move(notice));
    std::lock_guard guard(Lock);
    // `fresh` now holds the old function and is destroyed after the guard, so whatever the old
    // function owns isn't released under Lock.
    CurrentNotice.swap(fresh);
}

ConsoleCapture::ConsoleCapture() {
    std::lock_guard guard(Lock);
    _outer = std::exchange(CurrentCapture, this);
}

ConsoleCapture::~ConsoleCapture() {
    std::lock_guard guard(Lock);
    // Captures form a stack through _outer, so they have to end in the reverse order of their
    // creation, as local variables do.
    CurrentCapture = _outer;
}

std::vector<ConsoleLine> ConsoleCapture::Lines() const {
    std::lock_guard guard(_lock);
    return _lines;
}

int ConsoleCapture::Count(ConsoleLevel level) const {
    std::lock_guard guard(_lock);
    return int(std::count_if(_lines.begin(), _lines.end(), [&](auto& line) { return line.Level == level; }));
}

// Searches the text of the lines, not what they are about.
bool ConsoleCapture::Has(std::string_view part) const {
    std::lock_guard guard(_lock);
    return std::any_of(_lines.begin(), _lines.end(),
                       [&](auto& line) { return line.Text.find(part) != line.Text.npos; });
}

void ConsoleCapture::Clear() {
    std::lock_guard guard(_lock);
    _lines.clear();
}

}  // namespace Engine
