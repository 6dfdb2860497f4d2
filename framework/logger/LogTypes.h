// The types and tags of log lines, and the interfaces that receive the lines.
#pragma once

#include <exception>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Referable.h"
#include "engine/data/Enum.h"

namespace Tarvik {

NAMED_ENUM(LogType, Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4)

// The part of the system that a line comes from. The game adds its own numbers with
// `IProjectContext::LogTags`.
NAMED_NUMBERS(LogTag, Common = 1, System = 2, Utils = 3, Event = 4, Bundles = 5, Cdn = 6, Configs = 7,
              Xml = 8, Crashlytics = 9, Web = 10, BrainCloud = 11, Json = 12, IAP = 13, DeepLink = 14,
              Analytics = 15);

// The object that a line is about; the console shows its name.
class LogContext {
public:
    LogContext() = default;
    template <class T>
    requires std::is_convertible_v<T*, const Engine::Referable*> LogContext(T* target) : Target(target) {}
    template <class T>
    LogContext(const Engine::Ref<T>& target) : Target(target) {}

    Engine::AnyRef Target;
    std::string Name() const;
};

// Receives the log's lines and exceptions, from any thread.
class ITraceHandler {
public:
    virtual ~ITraceHandler() = default;
    virtual void Init() = 0;
    virtual void Trace(int tag, LogType type, std::string_view message) = 0;
    virtual void Trace(int tag, LogType type, const LogContext& context, std::string_view message) = 0;
    virtual void TraceException(const std::exception& exception, bool important) = 0;
    virtual std::string ToString() const = 0;
};

// An exception as it was logged. It can be kept and handed to another thread.
struct LoggedException {
    std::string Type;
    std::string Message;
    std::string Text;  // type, message, the failures that led to the exception, and the stack
};

// A crash-report logger: gets a copy of each line and exception that `ConsoleTraceHandler` writes.
class IExtendedLogger {
public:
    virtual ~IExtendedLogger() = default;
    virtual void TraceMessage(LogType type, std::string_view message) = 0;
    virtual void TraceException(const LoggedException& exception, bool important) = 0;
};

}  // namespace Tarvik
