// Loggers for crash reports, and for library code that takes a logger or callbacks.
#pragma once

#include <functional>
#include <memory>

#include "framework/logger/Log.h"

namespace Tarvik {

// Keys and values that a crash-report logger attaches to a report.
struct ExtendedInfo {
    std::map<std::string, std::string> IndependentKeyValues;
    // Getters of further values. They are only called on the main thread.
    std::map<std::string, std::function<std::string()>> MainThreadKeyValues;

    // Calls the getters and returns their results among IndependentKeyValues. A result is left out when its
    // getter throws or its key is there already.
    static ExtendedInfo ApplyMainThreadKeys(const ExtendedInfo& info);
};

// Hands everything on to several crash-report loggers. Add them before other threads log, because `_loggers`
// has no lock.
class CompositeExtendedLogger final : public IExtendedLogger {
public:
    CompositeExtendedLogger() = default;
    explicit CompositeExtendedLogger(std::vector<std::shared_ptr<IExtendedLogger>> loggers)
        : _loggers(std::move(loggers)) {}

    void AddLogger(std::shared_ptr<IExtendedLogger> logger) { _loggers.push_back(std::move(logger)); }
    void TraceMessage(LogType type, std::string_view message) override;
    void TraceException(const LoggedException& exception, bool important) override;
    template <class T>
    std::shared_ptr<T> TryGetLogger() const {
        for (const auto& logger : _loggers)
            if (auto fit = std::dynamic_pointer_cast<T>(logger)) return fit;
        return nullptr;
    }

private:
    std::vector<std::shared_ptr<IExtendedLogger>> _loggers;
};
using CrashLogger = CompositeExtendedLogger;

class EmptyLogger final : public IExtendedLogger {
public:
    void TraceMessage(LogType, std::string_view) override {}
    void TraceException(const LoggedException&, bool) override {}
};

class ILogger {
public:
    virtual ~ILogger() = default;
    virtual void Trace(int tag, std::string_view message) = 0;
    virtual void TraceWarning(int tag, std::string_view message) = 0;
    virtual void TraceError(int tag, std::string_view message) = 0;
};

class EngineLogger final : public ILogger {
public:
    void Trace(int, std::string_view) override {}
    void TraceWarning(int, std::string_view) override {}
    void TraceError(int tag, std::string_view message) override { Log::TraceError(tag, message); }
};

class ConsoleLogger final : public ILogger {
public:
    void Trace(int, std::string_view) override {}
    void TraceWarning(int, std::string_view) override {}
    void TraceError(int, std::string_view) override {}
};

// Callbacks for library code. Messages of other types than `LogType::Error` are dropped.
struct LogInitializer {
    using MessageCallback = std::function<void(LogType type, std::string_view message)>;
    using FormatCallback = std::function<void(LogType type, std::string_view format,
                                              std::span<const Engine::TextArgument> values)>;
    using ExceptionCallback = std::function<void(const std::exception& exception)>;

    static MessageCallback LogCallback(int logTag);
    static FormatCallback LogFormatCallback(int logTag);
    static ExceptionCallback LogExceptionCallback();
};

}  // namespace Tarvik
