// Writes the session's log file: plain lines in batches, everything else immediately.
#pragma once

#include <deque>
#include <mutex>

#include "framework/logger/LogUtility.h"

namespace Tarvik {

class FileTraceHandler final : public ITraceHandler, public std::enable_shared_from_this<FileTraceHandler> {
public:
    FileTraceHandler(const LogTagUtility& utility, std::string version);

    void Init() override;
    void Trace(int tag, LogType type, std::string_view message) override { Process(tag, type, message); }
    void Trace(int tag, LogType type, const LogContext&, std::string_view message) override {
        Process(tag, type, message);
    }
    void TraceException(const std::exception& exception, bool important) override;
    std::string ToString() const override { return "FileLogger"; }

    void TryToWriteAll();
    void DeInit();  // writes the queued lines and the end of the session
    const std::string& Path() const { return _path; }
    static std::string GetDefaultPath(std::string_view version);

private:
    struct LogItem {
        int Tag;
        LogType Type;
        std::string Message;
        std::string Time;  // when the line was logged, not when it is written
    };

    void Process(int tag, LogType type, std::string_view message);
    void WriteAll();  // call it while holding `_lock`
    void WriteEntry(const LogItem& item);
    void WriteSessionLine(std::string_view text);
    void Append();

    const LogTagUtility& _utility;
    std::string _version;
    std::string _path;
    std::mutex _lock;
    std::deque<LogItem> _items;
    std::string _line;
};

}  // namespace Tarvik
