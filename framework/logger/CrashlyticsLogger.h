// Queues log lines and exceptions from any thread; `ProcessOnMainThread` sends them to the crash-report
// service.
#pragma once

#include <deque>
#include <mutex>
#include <optional>
#include <set>
#include <thread>

#include "engine/core/Service.h"
#include "framework/logger/ExtendedLoggers.h"

namespace Tarvik {

// The crash-report service; the game has no implementation of it yet.
class CrashlyticsPlugin : public Engine::Service<CrashlyticsPlugin> {
public:
    virtual ~CrashlyticsPlugin() = default;
    virtual bool IsInitialized() const = 0;
    virtual void Log(const std::string& message) = 0;
    virtual void LogException(const LoggedException& exception) = 0;
    virtual void SetUserId(const std::string& value) = 0;
    virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;
};

class CrashlyticsLogger : public IExtendedLogger {
public:
    static constexpr size_t LongestQueue = 10240;

    struct Options {
        std::set<LogType> TraceFilter{LogType::Error, LogType::Assert, LogType::Warning, LogType::Log,
                                      LogType::Exception};
        bool RecordOnlyImportantExceptions = false;
        size_t MaxCallsPerFrame = 10;  // entries that one `ProcessOnMainThread` sends; 0: all
        std::string UserIdKey = "user_id";
    };

    CrashlyticsLogger() : CrashlyticsLogger(Options()) {}
    explicit CrashlyticsLogger(Options options) : _options(std::move(options)) {}

    void TraceMessage(LogType type, std::string_view message) override;
    void TraceException(const LoggedException& exception, bool important) override;

    void ProcessOnMainThread();
    void RefreshInfo(const ExtendedInfo& info) const;

protected:
    virtual ExtendedInfo UpdateInfo() { return {}; }  // a derived logger returns the keys for each report

private:
    struct Entry {
        LogType Type;
        std::string Message;
        std::optional<LoggedException> Exception;
        ExtendedInfo Info;
    };

    void Enqueue(Entry entry);
    ExtendedInfo TakeInfo();
    ExtendedInfo TryConvertOnMainThread(const ExtendedInfo& info) const;
    std::vector<Entry> Dequeue();
    void SetKey(const std::string& key, const std::string& value) const;

    const Options _options;
    std::mutex _lock;
    std::deque<Entry> _queue;
    std::atomic<std::thread::id> _mainThread;
};

}  // namespace Tarvik
