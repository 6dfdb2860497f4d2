// Targets for the log's lines: the console, several handlers, or nowhere.
#pragma once

#include <memory>

#include "framework/logger/LogUtility.h"

namespace Tarvik {

// Writes lines to the console, with their tag's name in front, and copies them to the crash-report logger.
// Leaves out lines with the tag `System`.
class ConsoleTraceHandler final : public ITraceHandler {
public:
    ConsoleTraceHandler(const LogTagUtility& utility, IExtendedLogger* extendedLogger)
        : _utility(utility), _extendedLogger(extendedLogger) {}

    void Init() override {}
    void Trace(int tag, LogType type, std::string_view message) override { Trace(tag, type, {}, message); }
    void Trace(int tag, LogType type, const LogContext& context, std::string_view message) override;
    void TraceException(const std::exception& exception, bool important) override;
    std::string ToString() const override { return "EngineLogger"; }

private:
    const LogTagUtility& _utility;
    IExtendedLogger* _extendedLogger;
};

class CompositeTraceHandler final : public ITraceHandler {
public:
    explicit CompositeTraceHandler(std::vector<std::shared_ptr<ITraceHandler>> handlers)
        : _handlers(std::move(handlers)) {}

    void Init() override;
    void Trace(int tag, LogType type, std::string_view message) override;
    void Trace(int tag, LogType type, const LogContext& context, std::string_view message) override;
    void TraceException(const std::exception& exception, bool important) override;
    std::string ToString() const override;

private:
    std::vector<std::shared_ptr<ITraceHandler>> _handlers;
};

class EmptyTraceHandler final : public ITraceHandler {
public:
    void Init() override {}
    void Trace(int, LogType, std::string_view) override {}
    void Trace(int, LogType, const LogContext&, std::string_view) override {}
    void TraceException(const std::exception&, bool) override {}
    std::string ToString() const override { return "EmptyLogger"; }
};

}  // namespace Tarvik
